import { useEffect, useRef, useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { attachPreviewStream, detachPreviewStream } from '../../devices/previewStream.ts';

/** Shows people themselves as others would see them. The picture stays on this machine. */
export function CameraSettings() {
  const { t } = useSettingsTranslation();
  const { t: tVoice } = useTranslation('voice');
  const [state, setState] = useState<'off' | 'on' | 'failed'>('off');
  const video = useRef<HTMLVideoElement>(null);

  useEffect(() => {
    if (state !== 'on') return;
    const element = video.current!;
    let stream: MediaStream | undefined;
    let isOver = false;
    const close = () => {
      for (const track of stream?.getTracks() ?? []) track.stop();
      detachPreviewStream(element, stream);
    };
    async function show() {
      try {
        stream = await navigator.mediaDevices.getUserMedia({ video: { width: 1280, height: 720 } });
        if (isOver) return close();
        await attachPreviewStream(element, stream);
      } catch {
        close();
        if (!isOver) setState('failed');
      }
    }
    void show();
    return () => {
      isOver = true;
      close();
    };
  }, [state]);

  return (
    <section id="voice-settings-camera" aria-label={t('voice.cameraTitle')}>
      {state === 'failed' && <Notice tone="danger">{tVoice('device.cameraUnavailable')}</Notice>}
      <SettingRow
        label={t('voice.cameraLabel')}
        hint={t('voice.cameraPolicyHint')}
        control={
          <Button onClick={() => setState(state === 'on' ? 'off' : 'on')}>
            {t(state === 'on' ? 'voice.stopTest' : 'voice.startTest')}
          </Button>
        }
      />
      {state === 'on' && (
        // biome-ignore lint/correctness/noRestrictedElements: a capture has no address that could be checked
        <video className="voice-settings-camera" ref={video} muted playsInline aria-label={t('voice.cameraLabel')} />
      )}
    </section>
  );
}
