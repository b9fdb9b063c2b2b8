import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writeUnit } from '#i18n/languages/writeUnit.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { audioQualityProfileStore } from '../../audio/audioQualityProfile.ts';
import type { VoiceService } from '../../session/voiceService.ts';

type Service = Pick<VoiceService, 'setAudioQualityProfile' | 'setMusicAudioPreferences'>;

/** A running call follows at once. What it can't follow is taken back, so that no choice claims too much. */
export function AudioProfileChoice({ service }: { service: Service }) {
  const { t, locale } = useTranslation('voice');
  const { profile, musicBitrate, directInputConfirmed } = useStoreValue(audioQualityProfileStore);
  const [state, setState] = useState<'ready' | 'busy' | 'failed'>('ready');

  async function follow(change: ReturnType<Service['setAudioQualityProfile']>) {
    setState('busy');
    setState((await change).ok ? 'ready' : 'failed');
  }

  const isBusy = state === 'busy';
  return (
    <>
      {state === 'failed' && <Notice tone="danger">{t('hdMedia.applyFailed')}</Notice>}
      <SettingRow
        label={t('hdMedia.audioProfile')}
        hint={t(profile === 'music' ? 'hdMedia.musicNotice' : 'hdMedia.speechNotice')}
        control={
          <Segmented
            label={t('hdMedia.audioProfile')}
            disabled={isBusy}
            value={profile}
            options={(['speech', 'music'] as const).map(value => ({ value, label: t(`hdMedia.${value}`) }))}
            onChange={next => void follow(service.setAudioQualityProfile(next))}
          />
        }
      />
      {profile === 'music' && (
        <>
          <SettingRow
            label={t('hdMedia.musicBudget')}
            control={
              <Segmented
                label={t('hdMedia.musicBudget')}
                disabled={isBusy}
                value={String(musicBitrate)}
                options={[128, 192].map(kbps => ({
                  value: `${kbps}000`,
                  label: writeUnit(kbps, 'kilobit-per-second', locale),
                }))}
                onChange={next =>
                  void follow(service.setMusicAudioPreferences({ bitrate: next === '128000' ? 128_000 : 192_000 }))
                }
              />
            }
          />
          <Switch
            label={t('hdMedia.directInput')}
            disabled={isBusy}
            checked={directInputConfirmed}
            onChange={isConfirmed =>
              void follow(service.setMusicAudioPreferences({ directInputConfirmed: isConfirmed }))
            }
          />
        </>
      )}
    </>
  );
}
