import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What the palette says. Its headings are found by the names of the groups, so some stand here that others bring. */
export const paletteCopyFor = createTextGroup('navigation', 'search');

/** Others bring groups that the palette has no word for. */
export const headingOf = (copy: Readonly<Record<string, unknown>>, group: string): string =>
  String(copy[group.charAt(0).toLowerCase() + group.slice(1)] ?? group);
