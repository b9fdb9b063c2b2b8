import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** The labels of what only radio and podcast communities can set. */
export const communityAdminCopy = createTextGroup('community', 'defaults');
