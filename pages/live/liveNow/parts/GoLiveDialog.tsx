import { communityStore } from '#communities/joined/communityStore.ts';
import { useOffered } from '#core/flags/useOffered.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { publisherProgramService } from '#creator/programme/publisherProgramService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { meetingRoomAdminService } from '#meetings/rooms/meetingRoomAdminService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { liveScreenShareService } from '../../shares/liveScreenShareService.ts';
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
  const rooms = useLoaded(places.join(), async () => {
    const [streams, ...meetings] = await Promise.all([
      liveScreenShareService.listVisibleLiveShares({ limit: 100 }),
      ...places.map(meetingRoomAdminService.list),
    ]);
    return {
      ok: true,
      data: {
        // What is shown in a meeting is only for those inside.
        closed: meetings.flatMap(answer => (answer.ok ? answer.data.map(room => room.channelId) : [])),
        streams: streams.ok ? streams.data.items : [],
      },
    };
  });
  const permission = useLoaded(canApply ? shell.userId : undefined, publisherProgramService.canStartLiveStream);
  const hasBan = permission.state === 'there' && permission.data.hasLiveBan;
  return (
    <Dialog open title={t('studioNav.broadcast')} size="s" className="live-go-live" onClose={onClose}>
      <WhenLoaded loaded={rooms}>
        {({ closed, streams }) => {
          const open = stages.filter(({ channel }) => !closed.includes(channel.id));
          if (!open.length) return <WayToStage onClose={onClose} />;
          return <StageChoice stages={open} streams={streams} onClose={onClose} />;
        }}
      </WhenLoaded>
      {permission.state === 'there' && (
        <footer>
          {hasBan ? (
            <p>
              <b>{tCreator('apply.banned.title')}</b> {tCreator('apply.banned.text')}
            </p>
          ) : (
            <p>{tNow('account.forEverybody')}</p>
          )}
          <Button
            kind="quiet"
            icon="broadcast"
            onClick={() => {
              onClose();
              void shell.navigation.open('publisherApplication');
            }}
          >
            {tCreator(hasBan ? 'studio.application' : 'apply.title')}
          </Button>
        </footer>
      )}
    </Dialog>
  );
}
