import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What stands in place of a post that is on its way or can't be shown. */
export const postPreviewText = createTextGroup('messaging', 'postPreview');
