import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

export const membershipCopy = createTextGroup('community', 'membership');
