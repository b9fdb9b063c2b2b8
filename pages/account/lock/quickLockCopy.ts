import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

export const quickLockCopy = createTextGroup('account', 'quickLock');
