/*
 * Holds the label of the case number in four languages.
 */
import type { Row } from '@/texts/rows'

const caseNode = {
  'Case Number': ['条件值', '条件の値', '조건 값', 'Номер варианта'],
} satisfies Record<string, Row>

export default caseNode
declare global {
  interface TextFiles {
    caseNode: typeof caseNode
  }
}
