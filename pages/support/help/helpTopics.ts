/*
 * Holds the fixed list of help topics in two groups, and derives the type of their ids from the
 * keys of the help texts. A topic can therefore only be listed if there is a title for it. Its
 * texts are looked up by id, and its icon and the ways on from it stand beside the id.
 */
import type { NavigationDestinationKey } from '#core/config/releaseGates.ts';
import type { SettingsSection } from '#core/settings/settingsSections.ts';
import type { HelpTexts } from '#i18n/locales/helpResources.ts';
import type { IconName } from '#ui/icons/drawings.ts';

/**
 * “topic.feed.title” gives “feed”, while “topic.feed.steps” gives never and drops out. The step
 * through `infer Key` is needed because a conditional type goes through a union key by key only on
 * a bare type parameter.
 */
export type HelpTopicId = keyof HelpTexts extends infer Key
  ? Key extends `topic.${infer Id}.title`
    ? Id
    : never
  : never;

export interface HelpTopic {
  readonly id: HelpTopicId;
  readonly icon: IconName;
  /** Where people do what the steps say. */
  readonly settings?: readonly SettingsSection[];
  readonly places?: readonly NavigationDestinationKey[];
}

/** How Corvela works. */
const ways: readonly HelpTopic[] = [
  { id: 'getting-started', icon: 'compass', settings: ['Account', 'Appearance'] },
  { id: 'install-update', icon: 'download', settings: ['Update'] },
  { id: 'feed', icon: 'home', places: ['bookmarks'] },
  { id: 'communities', icon: 'users', places: ['discover'] },
  { id: 'direct-messages', icon: 'messageCircle', settings: ['Privacy & Safety'] },
  { id: 'voice-screen-share', icon: 'voice', settings: ['Voice & Video'] },
];

/** What to do when it doesn't. */
const rescue: readonly HelpTopic[] = [
  { id: 'troubleshooting', icon: 'support', settings: ['Notifications', 'Advanced'] },
  { id: 'export-diagnostics', icon: 'paperclip' },
  { id: 'report-problem', icon: 'flag' },
];

/** In the order in which people see them, group by group. */
export const helpTopics = [ways, rescue];
