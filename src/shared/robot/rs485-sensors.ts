import type { Rs485Choice, Rs485Sensor } from '../wire/installation'

/** Looks through all levels. */
function find(choices: Rs485Choice[] = [], id?: string): Rs485Choice | undefined {
  if (!id) return undefined
  for (const choice of choices) {
    const found = choice.id === id ? choice : find(choice.children, id)
    if (found) return found
  }
}

/** Brand and model of a force sensor as people call them, as far as they are known. */
export function rs485Name(choices: Rs485Choice[], { type, brand, model }: Rs485Sensor) {
  const brandFound = find(find(choices, type)?.children, brand)
  const modelFound = find(brandFound?.children, model)
  const names = [brandFound?.disPlayName || brand, modelFound?.disPlayName || model]
  return names.filter(Boolean).join('/')
}
