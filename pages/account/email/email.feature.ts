import { deriveStore } from '#core/state/deriveStore.ts';
import { banners } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { currentAccount } from '../session/currentAccount.ts';

/** As of the last sign-in: most people's address is verified, and for them nothing loads and nobody is asked. */
const isUnverified = deriveStore(
  { account: currentAccount },
  ({ account }) => account.status === 'signedIn' && !account.session.user.emailVerifiedAt,
);

export const feature: Feature = {
  name: 'email',
  adds: [
    add(banners, 40, {
      name: 'emailVerification',
      load: async () => (await import('./EmailVerificationBanner.tsx')).EmailVerificationBanner,
      when: isUnverified,
    }),
  ],
};
