import { nameFiles, wordsForFiles } from '#chat/text/nameFiles.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import type { GroupConversation } from '../records/groupConversation.ts';

/** What was said last in a group, in one line. Of files without words nobody is told whether they are pictures or films. */
export function nameLastMessage(
  t: Translator<'messaging'>,
  { kind, preview }: Pick<NonNullable<GroupConversation['lastMessage']>, 'kind' | 'preview'>,
): string {
  if (kind === 'voice') return t('redesign.voice');
  return (!wordsForFiles.test(preview) && nameFiles(t, preview)) || t('group.attachment');
}
