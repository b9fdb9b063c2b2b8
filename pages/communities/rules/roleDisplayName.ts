import type { Translator } from '#i18n/locales/messages.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';

/** What the backend calls the roles in the team of a new station or podcast. */
const teamNames = new Map<string, 'role.radioHost' | 'role.podcastPublisher' | 'role.podcastEditor'>([
  ['Radio Host', 'role.radioHost'],
  ['Podcast Publisher', 'role.podcastPublisher'],
  ['Podcast Editor', 'role.podcastEditor'],
]);

/** The roles that every community begins with have names in all languages, until somebody gives them another. */
export function roleDisplayName(
  { systemKey, name }: Pick<CommunityRoleRecord, 'systemKey' | 'name'>,
  t: Translator<'messaging'>,
): string {
  if (systemKey) return name.toLowerCase() === systemKey ? t(`role.${systemKey}`) : name;
  const key = teamNames.get(name);
  return key ? t(key) : name;
}
