import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { meetingRoomAdminService } from '#meetings/rooms/meetingRoomAdminService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import { listStages } from './listStages.ts';

/** Says how one goes live, and leads to where that is. */
export function GoLiveDialog({ onClose }: { onClose(): void }) {
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const shell = useShell();
  const stages = listStages(shell.userId, useStoreValue(shell.use(communityStore)));
  const places = [...new Set(stages.map(({ community }) => community.id))];
  // What is shown in a meeting is only for those inside.
  const meetings = useLoaded(places.join(), async () => {
    const answers = await Promise.all(places.map(meetingRoomAdminService.list));
    return { ok: true, data: answers.flatMap(answer => (answer.ok ? answer.data.map(room => room.channelId) : [])) };
  });
  return (
    <Dialog open title={tLive('studioNav.broadcast')} description={t('account.hint')} size="s" onClose={onClose}>
      <WhenLoaded loaded={meetings}>
        {rooms =>
          stages
            .filter(({ channel }) => !rooms.includes(channel.id))
            .map(({ community, channel }) => (
              <ListRow
                key={channel.id}
                start={<CommunityMark community={community} size={34} />}
                title={channel.name}
                detail={community.name}
                onClick={() => {
                  onClose();
                  void openCommunity(shell, community.id, channel.id);
                }}
              />
            ))
        }
      </WhenLoaded>
    </Dialog>
  );
}
