import { settingsPages } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'voiceSettings',
  adds: [
    add(settingsPages, 35, {
      section: 'Voice & Video',
      icon: 'microphone',
      description: 'voice.section.description',
      load: async () => (await import('./VoiceVideoSettingsPage.tsx')).VoiceVideoSettingsPage,
    }),
  ],
};
