import type { Row } from '@/texts/rows'

const cards = {
  // Where a file comes from
} satisfies Record<string, Row>

export default cards
declare global {
  interface TextFiles {
    cards: typeof cards
  }
}
