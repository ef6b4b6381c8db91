export interface StoredPicture {
  pic_path: string
}

export interface UploadEndpoints {
  /** A form with the picture in the field "file". */
  '/api/upload/headimg': { data: StoredPicture }
  /** The picture as base64 text. */
  '/api/upload/headimgBase64': { fields: { images: string }; data: StoredPicture }
}
