import { fileURLToPath } from 'node:url'

const folder = (name: string) => fileURLToPath(new URL(`../${name}`, import.meta.url))

/** Must equal `paths` in tsconfig.json. */
export const alias = { '@': folder('src'), '@box': folder('box'), '@test': folder('test') }
