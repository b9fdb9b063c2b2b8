import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** The texts of the identity fields, by language. */
export const registrationCopy = createTextGroup('auth', 'registration');
