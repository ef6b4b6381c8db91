import { writePdf } from '../uploads/pdf.ts'

export const siteFiles = {
  'upload/site/aptitude.pdf': writePdf(
    '企业资质（示例）',
    '药品经营许可证  示例-2026-0001',
    '营业执照  91000000MA0EXAMPLE',
  ),
  /** The app for Android. Large enough for a progress bar to be seen; no phone would install it. */
  'upload/package/mall.apk': {
    type: 'application/vnd.android.package-archive',
    bytes: new Uint8Array(2_000_000),
  },
}
