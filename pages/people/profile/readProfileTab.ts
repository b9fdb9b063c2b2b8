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

export function readProfileTab(given: string | undefined): ProfileTab {
  const word = given?.trim().toLowerCase() ?? '';
  return profileTabs.find(tab => tab === word) ?? (Object.hasOwn(synonyms, word) ? synonyms[word]! : 'home');
}
