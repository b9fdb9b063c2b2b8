import { type ProfileTab, profileTabs } from './profilePlaces.ts';

/** Other words that links have for a part. */
const synonyms: Readonly<Record<string, ProfileTab>> = {
  canli: 'live',
  canlı: 'live',
  program: 'schedule',
  hakkinda: 'about',
  hakkında: 'about',
  broadcasts: 'clips',
};

const sections = ['communities', 'badges'] as const;
/** What stands within the first part, or beside it, and has links of its own. */
type ProfileSection = (typeof sections)[number];

const toWord = (given: string | undefined) => given?.trim().toLowerCase() ?? '';

export const readProfileSection = (given: string | undefined): ProfileSection | undefined =>
  sections.find(section => section === toWord(given));

export function readProfileTab(given: string | undefined): ProfileTab {
  const word = toWord(given);
  return profileTabs.find(tab => tab === word) ?? (Object.hasOwn(synonyms, word) ? synonyms[word]! : 'home');
}
