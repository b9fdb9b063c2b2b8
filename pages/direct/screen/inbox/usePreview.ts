import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { DirectConversation } from '../../records/directConversation.ts';
import { nameFiles } from './nameFiles.ts';

/** What was said last, in one line. */
export function usePreview(conversation: DirectConversation, latest: WorkspaceMessage | undefined): string {
  const { t } = useTranslation('messaging');
  const { userId } = useShell();
  // Only an open conversation hears of everything: behind it, the list knows better.
  const isNewest = latest && Date.parse(latest.createdAt) + 1_000 >= Date.parse(conversation.updatedAt);
  const isOwn = isNewest && latest.authorId === userId;
  const said =
    isNewest && latest.deletedAt
      ? t('channel.deletedShort')
      : nameFiles(t, isNewest ? latest.body : conversation.lastMessagePreview);
  if (!said) return t('preview.startConversation');
  return isOwn ? `${t('redesign.youPrefix')} ${said}` : said;
}
