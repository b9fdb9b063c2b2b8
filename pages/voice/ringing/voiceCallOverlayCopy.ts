import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What stands on the cards of calls. */
export const voiceCallOverlayCopy = createTextGroup('voice', 'call');
