import type { Translator } from '#i18n/locales/messages.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';

/** The roles that every community begins with have names in all languages, until somebody gives them another. */
export const roleDisplayName = (
  { systemKey, name }: Pick<CommunityRoleRecord, 'systemKey' | 'name'>,
  t: Translator<'messaging'>,
): string => (systemKey && name.toLowerCase() === systemKey ? t(`role.${systemKey}`) : name);
