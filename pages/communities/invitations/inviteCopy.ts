import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** Texts around invite links, for those who make them and those who follow them. */
export const inviteCopy = createTextGroup('community', 'invites');
