import type { Feature } from '#shell/kernel/feature.ts';
import { view } from '#shell/navigation/view.ts';
import { opensFirst, shownAsCommunity } from './entrance/heardCommunity.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Shows the community that is selected in the community store. */
    radioCommunity: object;
  }
}

export const feature: Feature = {
  name: 'audio',
  shows: [
    view('radioCommunity', {
      ...shownAsCommunity,
      entry: { key: 'radio', order: 50, icon: 'volume', section: 'primary', ...opensFirst('radio') },
    }),
  ],
};
