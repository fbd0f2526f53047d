import { usePage } from '@/screens/installation/frame/use-page'
import { catalogue } from './catalogue'

/** `usePage` for a page that edits what seams refer to: the job hears of its changes. */
export function useCataloguePage<Data>(read: (signal: AbortSignal) => Promise<Data>) {
  const page = usePage(read)
  const { change } = page
  let waiting = 0
  page.change = async (request, options) => {
    waiting++
    try {
      return await change(request, options)
    } finally {
      // Even after a failure, but not while more changes wait: a set could go during the read.
      if (!--waiting) void catalogue.reload()
    }
  }
  return page
}
