import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { buildVoiceRoomName } from '#voice/credentials/roomNames.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { liveBroadcasterName } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { enterStage } from './enterStage.ts';
import type { Stage } from './listStages.ts';

interface StageChoiceProps {
  stages: readonly Stage[];
  /** In a room where somebody shows something there is no place for another screen. */
  streams: readonly LiveShareSession[];
  onClose(): void;
}

/** The rooms where the person can go live, each with the way in. */
export function StageChoice({ stages, streams, onClose }: StageChoiceProps) {
  const { t } = liveNowText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const shell = useShell();

  function enter(stage: Stage) {
    onClose();
    void enterStage(shell, stage);
  }
  const findStream = ({ community, channel }: Stage) =>
    streams.find(({ livekitRoomName }) => livekitRoomName === buildVoiceRoomName(community.id, channel.id));
  return (
    <>
      <p>{t('account.hint')}</p>
      {stages.map(stage => {
        const stream = findStream(stage);
        const isTaken = stream !== undefined && stream.broadcasterUserId !== shell.userId;
        const detail = [stage.community.name, isTaken && t('untitled', { name: liveBroadcasterName(stream) })];
        return (
          <ListRow
            key={stage.channel.id}
            start={<CommunityMark community={stage.community} size={34} />}
            title={stage.channel.name}
            detail={detail.filter(Boolean).join(' · ')}
            end={
              !isTaken && (
                <Button
                  kind="soft"
                  size="s"
                  aria-label={`${tVoice('room.join')} · ${stage.channel.name}`}
                  onClick={() => enter(stage)}
                >
                  {tVoice('room.join')}
                </Button>
              )
            }
          />
        );
      })}
    </>
  );
}
