import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

export const maintenanceCopy = createTextGroup('common', 'service');
