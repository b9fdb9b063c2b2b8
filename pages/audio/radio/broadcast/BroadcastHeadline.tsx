import { reportDialog } from '#communities/menus/menuServices.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { useSaving } from '../../catalogue/useSaving.ts';
import { AudioHeadline } from '../../frame/AudioHeadline.tsx';
import { ReminderButton } from '../../reminders/ReminderButton.tsx';
import { BroadcastFacts } from '../parts/BroadcastFacts.tsx';
import { ListenButton } from '../parts/ListenButton.tsx';
import { radioText } from '../parts/radioText.ts';
import type { BroadcastProps } from './RadioLivePanel.tsx';

/** What a broadcast is called, who speaks, and what listeners do with it. */
export function BroadcastHeadline({ station, broadcast }: BroadcastProps) {
  const { t } = radioText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { id, communityId, title, status, hostUserId, isSavedByCurrentUser: isSaved } = broadcast;
  const save = useSaving('radio_session', station.broadcasts);
  const reporting = shell.use(reportDialog);
  const { about } = station;
  const programs = about.state === 'there' ? about.data.programs : [];
  const show = programs.find(({ id }) => id === broadcast.programId);
  return (
    <AudioHeadline
      audio={broadcast}
      hostId={hostUserId}
      unknownHost={t('team.host')}
      showsStatus
      facts={<BroadcastFacts broadcast={broadcast} show={show?.title} />}
    >
      {status === 'live' && <ListenButton broadcast={broadcast} />}
      {status === 'scheduled' && <ReminderButton broadcast={broadcast} />}
      <Button
        kind={isSaved ? 'soft' : 'default'}
        icon="bookmark"
        aria-pressed={isSaved}
        onClick={() => save(broadcast)}
      >
        {t(isSaved ? 'broadcast.saved' : 'broadcast.save')}
      </Button>
      <MenuButton
        icon="more"
        label={t('broadcast.more')}
        items={[
          {
            icon: 'share',
            label: tCommon('action.share'),
            onSelect: () => copyWithNotice(`zuvan://radio/${communityId}/session/${id}`, t('broadcast.copied')),
          },
          ...(reporting && hostUserId !== shell.userId
            ? [
                {
                  icon: 'flag',
                  label: tCommon('action.report'),
                  onSelect: () =>
                    void shell.dialogs.open(reporting, {
                      target: { communityId, targetType: 'radio_session', targetId: id, label: title },
                    }),
                } as const,
              ]
            : []),
        ]}
      />
    </AudioHeadline>
  );
}
