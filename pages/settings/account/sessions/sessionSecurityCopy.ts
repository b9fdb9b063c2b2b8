import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

export const sessionSecurityCopy = createTextGroup('account', 'sessions');
