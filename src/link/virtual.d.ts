/**
 * Types the default export of each `virtual:forms/` import as `Forms`.
 */
declare module 'virtual:forms/*' {
  const forms: import('./form').Forms
  export default forms
}
