export const isValidIP = (text: string) => {
  const parts = text.split('.')
  return parts.length === 4 && parts.every((part) => /^\d{1,3}$/.test(part) && Number(part) < 256)
}

/** Leads out of the application; anything else is a route or the name of an icon. */
export const isExternalLink = (target: string) => /^(https?|mailto|tel):/.test(target)
