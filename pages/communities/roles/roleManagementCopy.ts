import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What the roles and their editor say. */
export const roleManagementCopy = createTextGroup('community', 'roleManagement');
