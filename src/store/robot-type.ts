import { state } from './index'

/** A robot type as people see it: some customers hide the maker's name. */
export const stripMakerPrefix = (robotType: string) =>
  state.data.customizationData.hideLogo ? robotType.replace(/^(vuro|维罗)_/i, '') : robotType
