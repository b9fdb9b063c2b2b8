import { settingsPages } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'creator',
  adds: [
    add(settingsPages, 30, {
      section: 'Subscriptions & Kivo',
      icon: 'wallet',
      load: async () => (await import('./wallet/KivoWalletPage.tsx')).KivoWalletPage,
    }),
    add(settingsPages, 32, {
      section: 'Applications',
      icon: 'stack',
      description: 'applications.description',
      load: async () => (await import('./applications/ApplicationsPage.tsx')).ApplicationsPage,
    }),
  ],
};
