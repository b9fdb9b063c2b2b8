import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { openOwnProfile } from '#shell/frame/person.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import type { Place } from '#shell/navigation/places.ts';
import { view } from '#shell/navigation/view.ts';
import { openLinkedProfile } from '../profile/openLinkedProfile.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** One of the first three, or nothing for the person's own. `returnTo` is where the way back leads. */
    profile: {
      readonly member?: WorkspaceMember;
      readonly userId?: string;
      readonly username?: string;
      readonly tab?: string;
      readonly returnTo?: Place;
    };
  }
}

export const feature: Feature = {
  name: 'peoplesPlaces',
  provides: [provide(openOwnProfile, ({ navigation }) => void navigation.open('profile'))],
  shows: [
    view('profile', {
      load: async () => (await import('../profile/ProfileScreen.tsx')).ProfileScreen,
      route: ['/profile'],
      address({ member, userId, username = member?.username, tab }) {
        if (!username) return userId && `/user/${userId}`;
        return tab ? `/@${username}?${new URLSearchParams({ tab })}` : `/@${username}`;
      },
    }),
  ],
  adds: [followLink('profile', openLinkedProfile), followLink('profileUser', openLinkedProfile)],
};
