import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** The short labels of the pages that present communities. */
export const communityDiscoveryCopy = createTextGroup('community', 'places');
