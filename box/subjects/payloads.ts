import type { PayloadEntry } from '@/shared/wire/payloads'
import { payloadList, payloadWith } from '../backend/payload-list'
import type { Box } from '../box'
import { payloadOf } from '../controller/payload'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface InstallationData {
    payloads: PayloadEntry[]
  }
}

function routes(box: Box): Routes {
  const payloads = payloadList(box, 'payloads')
  return {
    'GET /api/installation/general/payload/all': payloads.all,
    'GET /api/installation/general/payload/now': payloads.now,
    'POST /api/installation/general/payload/add': payloads.add,
    'DELETE /api/installation/general/payload/remove': payloads.remove,
    'PATCH /api/installation/general/payload/rename': payloads.rename,
    'PUT /api/installation/general/payload/setDefault': payloads.setDefault,
    'PATCH /api/installation/general/payload/change': payloads.change,
    'PATCH /api/installation/general/payload/apply': payloads.apply,
  }
}

export default subject({
  installation: {
    payloads: [
      { name: 'Empty hand', ...payloadWith(0, 0), isDefault: true },
      { name: 'Gripper', ...payloadWith(0.85, 0.06), isDefault: false },
      { name: 'Gripper and part', ...payloadWith(2.1, 0.09), isDefault: false },
    ],
  },
  names: ({ installation }) => ({
    payload: () => installation.data.payloads.map(({ name }) => name),
  }),
  routes,
  on: (box) => ({
    started() {
      const standard = box.installation.data.payloads.find(({ isDefault }) => isDefault)
      if (standard) box.arm.payload = payloadOf(standard)
    },
    installationReplaced: payloadList(box, 'payloads').forgetStranger,
  }),
})
