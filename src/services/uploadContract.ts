interface StoredPicture {
  pic_path: string
}

export interface UploadEndpoints {
  /** With the picture in the form field "file". */
  '/api/upload/headimg': { data: StoredPicture }
  /** `images` is base64 text. */
  '/api/upload/headimgBase64': { fields: { images: string }; data: StoredPicture }
}
