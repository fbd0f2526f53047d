import { subject } from '../../subject'
import { SERIAL_PORTS } from './serial-ports'

export default subject({
  routes: () => ({
    'GET /api/installation/feildbus/modbus/serial-ports': () => SERIAL_PORTS,
    'GET /api/installation/feildbus/modbus/ports': () => SERIAL_PORTS.map(({ value }) => value),
  }),
  since: { serialPortAliases: ['/api/installation/feildbus/modbus/serial-ports'] },
})
