import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What a browser's page says when it asks to notify, and what came of it. */
export const notificationPromptCopy = createTextGroup('notifications', 'prompt');
