import { settingsPieces } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { accountActivityService } from './activity/accountActivityService.ts';
import { agePolicy } from './ageAssurance/agePolicy.ts';
import { followInactivity } from './lock/inactivityLock.ts';

const day = 86_400_000;

const ageAssurance = add(settingsPieces, 5, {
  section: 'Legal',
  name: 'age',
  load: async () => (await import('./ageAssurance/AgeAssurancePanel.tsx')).AgeAssurancePanel,
});

export const feature: Feature = {
  name: 'ownData',
  adds: [
    add(settingsPieces, 40, {
      section: 'Account',
      name: 'lock',
      load: async () => (await import('./lock/AppLockSwitch.tsx')).AppLockSwitch,
    }),
    add(settingsPieces, 50, {
      section: 'Account',
      name: 'export',
      load: async () => (await import('./export/DataExportCard.tsx')).DataExportCard,
    }),
    add(settingsPieces, 60, {
      section: 'Account',
      name: 'deletion',
      load: async () => (await import('./leaving/AccountDeletionCard.tsx')).AccountDeletionCard,
    }),
    add(settingsPieces, -10, {
      section: 'Privacy & Safety',
      name: 'data',
      load: async () => (await import('./leaving/DataStateRow.tsx')).DataStateRow,
    }),
    add(settingsPieces, 10, {
      section: 'Legal',
      name: 'cases',
      load: async () => (await import('./cases/OwnModerationCases.tsx')).OwnModerationCases,
    }),
    add(settingsPieces, 20, {
      section: 'Legal',
      name: 'rights',
      load: async () => (await import('./rights/ContentRightsPanel.tsx')).ContentRightsPanel,
    }),
    ...(agePolicy.officialVerificationReady ? [ageAssurance] : []),
  ],
  start(shell) {
    const tell = async (isBack = false) => (await import('./leaving/tellOfDeletion.ts')).tellOfDeletion(shell, isBack);
    void tell(hasJustSignedIn(shell.userId));
    // Many never end the application, and the account would be gone after a month.
    const daily = setInterval(() => void tell(), day);
    const stopFollowing = followInactivity(shell);
    return () => {
      clearInterval(daily);
      stopFollowing();
    };
  },
};

/** Since this page began. */
const hasJustSignedIn = (person: string) =>
  accountActivityService
    .listRecent()
    .some(
      ({ type, userId, timestamp }) =>
        type === 'login_success' && userId === person && Date.parse(timestamp) >= performance.timeOrigin,
    );
