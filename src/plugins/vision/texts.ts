import type { Row } from '@/texts/rows'

const rows = {
  'MechMind Visual': ['MechMind 视觉', 'MechMind ビジョン', 'MechMind 비전', 'Зрение MechMind'],
  'vision.Visual Localization': [
    '视觉定位',
    'ビジョン位置決め',
    '비전 위치 인식',
    'Визуальная локализация',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    visionPlugIn: typeof rows
  }
}
