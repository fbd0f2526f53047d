/*
 * Holds the translations of the default case's heading and registers their key globally.
 */
import type { Row } from '@/texts/rows'

const defaultCaseNode = {
  'Default Case': ['默认情况', 'デフォルト条件', '기본 조건', 'Вариант по умолчанию'],
} satisfies Record<string, Row>

export default defaultCaseNode
declare global {
  interface TextFiles {
    defaultCaseNode: typeof defaultCaseNode
  }
}
