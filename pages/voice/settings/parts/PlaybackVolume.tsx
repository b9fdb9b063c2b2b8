import { audioPlayerService } from '#audio/player/audioPlayerService.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { VolumeRow } from './VolumeRow.tsx';

/** How loud radio and podcasts are, also before anything plays. */
export function PlaybackVolume() {
  const { t } = useSettingsTranslation();
  const player = useShell().use(audioPlayerService);
  const volume = useStoreValue(player, state => state.volume);
  const opened = useLoaded('player', async () => ({ ok: true, data: await player.open() }));
  return (
    <WhenLoaded loaded={opened} skeleton={<Skeleton shape="line" />}>
      {({ setVolume }) => <VolumeRow label={t('voice.radioVolume')} volume={volume} onChange={setVolume} />}
    </WhenLoaded>
  );
}
