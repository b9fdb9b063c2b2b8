import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ReplayClipCreator } from '../clipEditor/ReplayClipCreator.tsx';
import type { ReplayAudience } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';
import { clipsText } from '../texts/clipsText.ts';
import { BroadcastEndedPanel } from './parts/BroadcastEndedPanel.tsx';
import { useRecording } from './parts/useRecording.ts';

interface ConnectedBroadcastEndedPanelProps {
  /** The stream that is over. */
  liveId: string;
  onClose: () => void;
}

/** For whoever was live: what becomes of the recording, and clips from it. */
export function ConnectedBroadcastEndedPanel({ liveId, onClose }: ConnectedBroadcastEndedPanelProps) {
  const { t } = clipsText.useTexts();
  const { userId, navigation } = useShell();
  const recording = useRecording(liveId);

  async function saveAudience(replayId: string, audience: ReplayAudience) {
    const answer = await clipsService.setReplayProfile(replayId, audience);
    if (answer.ok) recording.update(last => last && { ...last, audience });
    return answer;
  }
  return (
    <Dialog open title={t('ended.title')} onClose={onClose}>
      <WhenLoaded loaded={recording}>
        {found =>
          found ? (
            <>
              <BroadcastEndedPanel
                recording={found}
                onSaveAudience={audience => saveAudience(found.id, audience)}
                onRetry={recording.reload}
              />
              {found.canClip && (
                <ReplayClipCreator
                  subject={userId}
                  onCreated={() => {}}
                  onClip={clipId => {
                    onClose();
                    void navigation.open({ view: 'clips', clipId });
                  }}
                />
              )}
            </>
          ) : (
            <p>{t('replay.unavailable')}</p>
          )
        }
      </WhenLoaded>
    </Dialog>
  );
}
