import { settingsPieces } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    support: { readonly source?: string; readonly topic?: string };
  }
}

export const feature: Feature = {
  name: 'support',
  shows: [
    view('support', {
      route: ['/help', 'source', 'topic'],
      entry: { key: 'helpSupport', order: 120, icon: 'support', section: 'utility' },
    }),
  ],
  adds: [
    add(settingsPieces, 10, {
      section: 'Notifications',
      name: 'email',
      load: async () => (await import('./email/EmailPreferencesSection.tsx')).EmailPreferencesSection,
    }),
  ],
};
