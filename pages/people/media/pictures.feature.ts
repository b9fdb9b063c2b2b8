import type { Feature } from '#shell/kernel/feature.ts';
import { showMemberPictures } from '#ui/people/memberPictures.ts';
import { profileMediaStore } from './profileMediaStore.ts';

/** Wherever a face is drawn, it is the one that the person has now. */
export const feature: Feature = {
  name: 'pictures',
  keeps: [profileMediaStore],
  start({ use }) {
    const { getSnapshot, subscribe, resolve } = use(profileMediaStore);
    return showMemberPictures({
      get: userId => getSnapshot(userId).record?.avatar,
      subscribe,
      retry: userId => void resolve(userId),
    });
  },
};
