/*
 * Decides from the store which sections exist, in what order, and which page records can be opened
 * in them. Opening by key and listing tiles share one condition, so a page that isn't offered is
 * missing from both. Nothing is kept between calls.
 */
import { state } from '@/store'
import { isSteering } from '@/store/getters'
import { t } from '@/texts'
import { isSkillMode, offersWelding } from './frame/offers'
import type { PageRecord, Section } from './frame/record'

export const defaultSection = (): Section => (isSkillMode() ? 'VuroCaps' : 'General')

/** The titles of the sections, in their order. */
export function sectionTitles(): Record<Section, string> {
  // Key order is the order of the sections, so skill mode only moves VuroCaps to the front.
  const usual = { General: t('General'), Safety: t('Safety'), Fieldbus: t('Fieldbus') }
  const VuroCaps = offersWelding() ? t('weldingNameSpace.Welding') : t('Plugins')
  return isSkillMode() ? { VuroCaps, ...usual } : { ...usual, VuroCaps }
}

/**
 * A record without a condition of its own is offered on every machine.
 */
const isOffered = (page: PageRecord) => page.isOffered?.() ?? true

export const offeredPage = (pages: readonly PageRecord[], key: string) =>
  pages.find((page) => page.key === key && isOffered(page))

/**
 * Filtering makes a new array first, so sorting leaves the caller's list as it was.
 */
export function tilesOf(pages: readonly PageRecord[], section: Section) {
  const isHostsList = isSteering.value && !state.data.steeringChildPageName
  return pages
    .filter((page) => page.section === section && isOffered(page))
    .filter((page) => !(isHostsList && page.isListedByHost))
    .sort((one, other) => one.place - other.place)
}

/** A machine that has a handheld controller but names no model of it. */
export const lacksHandleModel = () =>
  state.data.uniqueFunction.hasHandleIntergated && !state.data.uniqueFunction.handleModelType
