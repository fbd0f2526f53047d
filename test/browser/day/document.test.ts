import { operatorsDay } from '@test/helpers/operators-day'

await operatorsDay('document')
