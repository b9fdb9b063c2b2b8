import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { describeRecording } from '../clips/clipMedia.ts';
import { clipsService } from '../clips/clipsService.ts';
import { clipsText } from '../texts/clipsText.ts';
import { useDeleteRecording } from './useDeleteRecording.ts';

/** Everything that is kept of what the person has shown, in the settings, where people look who are worried. */
export function RecordingSettings() {
  const { userId } = useShell();
  const { t } = useSettingsTranslation();
  const { t: tClips, locale } = clipsText.useTexts();
  const recordings = useLoaded(userId, signal => clipsService.replays(userId, signal));
  const deleteRecording = useDeleteRecording();
  return (
    <section id="settings-recordings">
      <h3>{t('recordings.title')}</h3>
      <p>{t('recordings.hint')}</p>
      <WhenLoaded loaded={recordings}>
        {all =>
          all.length === 0 ? (
            <p>{tClips('library.noRecordings')}</p>
          ) : (
            <ul>
              {all.map(recording => (
                <li key={recording.id}>
                  <ListRow
                    title={recording.title}
                    detail={describeRecording(recording, locale)}
                    end={
                      <IconButton
                        icon="trash"
                        label={tClips('delete.one', recording)}
                        onClick={async () => {
                          if ((await deleteRecording(recording)) === 'deleted')
                            recordings.update(last => last.filter(({ id }) => id !== recording.id));
                        }}
                      />
                    }
                  />
                </li>
              ))}
            </ul>
          )
        }
      </WhenLoaded>
    </section>
  );
}
