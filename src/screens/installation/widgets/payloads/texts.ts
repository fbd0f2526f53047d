/*
 * Holds the payload editor's labels, keyed by their English text, and adds their type to the
 * global `TextFiles`.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'Use custom Inertia Matrix:': [
    '使用自定义惯性矩阵：',
    'カスタム慣性行列を使用:',
    '사용자 정의 관성 행렬 사용:',
    'Своя матрица инерции:',
  ],
  'Payload mass': ['有效负载质量', 'ペイロードの質量', '페이로드 질량', 'Масса нагрузки'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    payloadEditor: typeof rows
  }
}
