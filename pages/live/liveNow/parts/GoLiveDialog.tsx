import { communityStore } from '#communities/joined/communityStore.ts';
import { useOffered } from '#core/flags/useOffered.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { meetingRoomAdminService } from '#meetings/rooms/meetingRoomAdminService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import { listStages } from './listStages.ts';
import { StageChoice } from './StageChoice.tsx';
import { WayToStage } from './WayToStage.tsx';
import './GoLiveDialog.css';

/** Leads into a voice room where the person can go live, or says how they get one. */
export function GoLiveDialog({ onClose }: { onClose(): void }) {
  const { t } = useTranslation('live');
  const { t: tNow } = liveNowText.useTexts();
  const { t: tCreator } = useTranslation('publisher');
  const canApply = useOffered('enablePublisherApplication');
  const shell = useShell();
  const stages = listStages(shell.userId, useStoreValue(shell.use(communityStore)));
  const places = [...new Set(stages.map(({ community }) => community.id))];
  // What is shown in a meeting is only for those inside.
  const meetings = useLoaded(places.join(), async () => {
    const answers = await Promise.all(places.map(meetingRoomAdminService.list));
    return { ok: true, data: answers.flatMap(answer => (answer.ok ? answer.data.map(room => room.channelId) : [])) };
  });
  return (
    <Dialog open title={t('studioNav.broadcast')} size="s" className="live-go-live" onClose={onClose}>
      <WhenLoaded loaded={meetings}>
        {rooms => {
          const open = stages.filter(({ channel }) => !rooms.includes(channel.id));
          return open.length ? <StageChoice stages={open} onClose={onClose} /> : <WayToStage onClose={onClose} />;
        }}
      </WhenLoaded>
      {canApply && (
        <footer>
          <p>{tNow('account.forEverybody')}</p>
          <Button
            kind="quiet"
            icon="broadcast"
            onClick={() => {
              onClose();
              void shell.navigation.open('publisherApplication');
            }}
          >
            {tCreator('apply.title')}
          </Button>
        </footer>
      )}
    </Dialog>
  );
}
