/*
 * Registers support with the shell: the help screen as a view, a source of palette results and an
 * email piece for the notification settings. The code behind each is imported only when it is
 * asked for, so registering loads none of it.
 */
import { settingsPieces } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { view } from '#shell/navigation/view.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';

/**
 * Adds to the shell's own list of places, which is how the type of this place becomes known there.
 * The topic is any string, so the screen has to cope with ids that no topic has.
 */
declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Without a topic it begins with the first steps. */
    support: { readonly topic?: string };
  }
}

export const feature: Feature = {
  name: 'support',
  shows: [
    view('support', {
      load: async () => (await import('./help/HelpSupportWorkspace.tsx')).HelpSupportWorkspace,
      route: ['/help', 'topic'],
      entry: { key: 'helpSupport', order: 120, icon: 'support', section: 'utility' },
    }),
  ],
  adds: [
    add(paletteSources, 30, async (...search) => (await import('./help/searchHelp.tsx')).searchHelp(...search)),
    add(settingsPieces, 10, {
      section: 'Notifications',
      name: 'email',
      load: async () => (await import('./email/EmailPreferencesSection.tsx')).EmailPreferencesSection,
    }),
  ],
};
