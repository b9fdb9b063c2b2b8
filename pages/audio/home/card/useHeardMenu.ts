import { reportDialog } from '#communities/menus/menuServices.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import type { MenuItems } from '#ui/layers/MenuPopup.tsx';
import { isEpisode } from '../../catalogue/isEpisode.ts';
import type { AudioFeedItem } from '../audioFeedItem.ts';
import { markRead, openHeard, toggleSaved } from '../heardActions.ts';

/** What else people do with what home tells them to hear. */
export function useHeardMenu(heard: AudioFeedItem): () => MenuItems {
  const { t } = useTranslation('feed');
  const { t: tNavigation } = useTranslation('navigation');
  const { t: tCommon } = useTranslation('common');
  const { t: tSharing } = useTranslation('sharing');
  const shell = useShell();
  const { audio, communityId, isSaved, isUnread } = heard;
  const { id, title } = audio;
  const [targetType, path, maker] = isEpisode(audio)
    ? (['podcast_episode', `podcast/${communityId}/episode`, audio.authorUserId] as const)
    : (['radio_session', `radio/${communityId}/session`, audio.hostUserId] as const);
  const reporting = shell.use(reportDialog);
  const report = { communityId, targetType, targetId: id, label: title };
  return () => [
    {
      icon: 'arrowSquareOut',
      label: isEpisode(audio) ? t('homeRails.open') : tNavigation('nav.radio.aria'),
      onSelect: () => openHeard(shell, heard),
    },
    {
      icon: 'bookmark',
      label: t(isSaved ? 'card.unsave' : 'card.save'),
      onSelect: () => void toggleSaved(shell, heard),
    },
    ...(isUnread
      ? [{ icon: 'check', label: t('notif.markRead'), onSelect: () => void markRead(shell, heard) } as const]
      : []),
    {
      icon: 'share',
      label: tCommon('action.share'),
      onSelect: () => void copyWithNotice(`zuvan://${path}/${id}`, tSharing('link.copied')),
    },
    ...(reporting && maker !== shell.userId
      ? [
          {
            icon: 'flag',
            label: tCommon('action.report'),
            onSelect: () => void shell.dialogs.open(reporting, { target: report }),
          } as const,
        ]
      : []),
  ];
}
