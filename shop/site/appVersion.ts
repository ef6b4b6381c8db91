import type { AppVersion } from '../../src/features/site/versionContract.ts'

/** The same version as the app's own, so no update is offered. A higher number brings up the dialog. */
export const appVersion: AppVersion = {
  app_type: 0,
  is_force_update: 0,
  version_number: 100,
  title: '发现新版本',
  update_log:
    '1. 采购清单支持按供应商分组\n2. 搜索更快，支持拼音首字母\n3. 修复了部分机型无法上传资质图片的问题',
  download_address: '/upload/package/mall.apk',
}
