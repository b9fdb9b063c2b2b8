import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import { findWorkspaceChannel } from '../../joined/workspaceChannels.ts';
import type { ReportTarget } from '../../menus/menuServices.ts';

/** Says who wrote a reported message and in which channel, as far as the page knows them. */
export function useMessageSource({ communityId, channelId, authorId }: ReportTarget): string | undefined {
  const { t } = useTranslation('community');
  const community = useStoreValue(useShell().use(communityStore), all => all.find(({ id }) => id === communityId));
  const member = community?.members.find(({ userId }) => userId === authorId);
  const { displayName } = useNames(authorId, { displayName: member?.displayName ?? '', username: '' });
  if (!authorId) return undefined;
  const channel = community && findWorkspaceChannel(community, channelId);
  return t('reportForm.messageBy', {
    name: displayName || t('reportForm.someMember'),
    channel: channel?.name ?? t('reportForm.someChannel'),
  });
}
