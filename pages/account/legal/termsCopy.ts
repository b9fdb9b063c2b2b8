import '#i18n/locales/laterEnglish.ts';
import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What people read before they accept changed terms, or when nobody can say whether they have. */
export const termsCopy = createTextGroup('legal', 'terms');
