import { showModal } from './dialogs'

const tips = {
  'android.permission.ACCESS_FINE_LOCATION': {
    title: '定位权限说明',
    explanation: '便于您使用该功能在地图上根据您的位置定位，请您确认授权，否则无法使用该功能',
    refusal: '获取定位权限失败，请手动打开授权或检查系统定位开关',
  },
  'android.permission.READ_EXTERNAL_STORAGE': {
    title: '相册权限说明',
    explanation:
      '便于您使用该功能上传您的照片/图片及上传头像、用户实名认证信息、提交药品经营相关资质时上传图片，请您确认授权，否则无法使用该功能',
    refusal: '获取相册权限失败，请手动打开授权',
  },
  'android.permission.CAMERA': {
    title: '拍摄权限说明',
    explanation: '便于您使用该功能拍摄身份证、药品经营相关资质，请您确认授权，否则无法使用该功能',
    refusal: '获取拍摄权限失败，请手动打开授权',
  },
  'android.permission.CALL_PHONE': {
    title: '拨打电话权限说明',
    explanation: '便于您使用该功能拨打客服电话，请您确认授权，否则无法使用该功能',
    refusal: '获取拨打电话权限失败，请手动打开授权',
  },
  'android.permission.WRITE_EXTERNAL_STORAGE': {
    title: '外部存储权限说明',
    explanation: '便于您使用该功能保存二维码、商品图片，请您确认授权，否则无法使用该功能',
    refusal: '存储图片失败，请手动打开授权',
  },
}

export type Permission = keyof typeof tips

/** Explains Android permissions before the system asks for them. Only in a native shell: browsers ask by themselves. */
export const permissionTips = {
  /** Resolves with false when the user declines. */
  async showAuthTipModal(permission: Permission): Promise<boolean> {
    const permissions = window.appShell?.permissions
    if (!permissions || (await permissions.isGranted(permission))) return true
    const { title, explanation } = tips[permission]
    return showModal({ title, content: explanation })
  },

  /** After a refusal, offers to open the system settings. */
  async showManualAuth(permission: Permission): Promise<void> {
    const permissions = window.appShell?.permissions
    if (!permissions) return
    const content = tips[permission].refusal
    if (await showModal({ title: '提示', content, confirmText: '去设置' })) permissions.openSettings()
  },
}
