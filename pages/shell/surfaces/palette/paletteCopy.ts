import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What the palette says. Its headings are found by the names of the groups, so some stand here that others bring. */
export const paletteCopyFor = createTextGroup('navigation', 'search');
