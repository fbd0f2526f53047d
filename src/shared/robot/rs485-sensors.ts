import type { Rs485Choice, Rs485SensorSetting } from '../wire/tool-io'

/** Looks through all levels. */
function find(choices: Rs485Choice[] = [], id?: string): Rs485Choice | undefined {
  if (!id) return undefined
  for (const choice of choices) {
    const found = choice.id === id ? choice : find(choice.children, id)
    if (found) return found
  }
}

/** Brand and model of a force sensor as people call them, as far as they are known. */
export function rs485Name(choices: Rs485Choice[], { type, brand, model }: Rs485SensorSetting) {
  const brandFound = find(find(choices, type)?.children, brand)
  const modelFound = find(brandFound?.children, model)
  const names = [brandFound?.disPlayName || brand, modelFound?.disPlayName || model]
  return names.filter(Boolean).join('/')
}

/** The chosen type, brand and model, each among the children of the one before. */
export function rs485Choices(catalog: Rs485Choice[], sensor: Rs485SensorSetting) {
  const type = catalog.find(({ id }) => id === sensor.type)
  const brand = type?.children?.find(({ id }) => id === sensor.brand)
  return { type, brand, model: brand?.children?.find(({ id }) => id === sensor.model) }
}
