import { type PlanningTexts, planningResources } from '#i18n/locales/planningResources.ts';
import { createLateTexts, type LateTranslator } from '#i18n/translation/createLateTexts.ts';

export type PlanningTranslator = LateTranslator<PlanningTexts>;

export const planningTexts = createLateTexts<PlanningTexts>('planning', planningResources);
