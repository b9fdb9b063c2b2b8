import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

export const verificationCopy = createTextGroup('profile', 'verification');
