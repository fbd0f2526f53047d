declare global {
  interface BoxApi {
    // True when the control box does it; it answers before it goes dark.
    'GET /api/settings/preferences/shutdown': () => boolean
    'GET /api/settings/preferences/reboot': () => boolean
    /** Only the services start anew. */
    'GET /api/settings/preferences/warm-reboot': () => boolean
  }
}

export {}
