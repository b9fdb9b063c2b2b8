import { useSyncExternalStore } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { mediaQualityPreferences } from '../capture/mediaQualityPreferences.ts';
import { toOfferedTarget } from '../capture/screenProfiles.ts';
import { createMeasurementWriter } from '../statistics/createMeasurementWriter.ts';
import { mediaDiagnosticsStore } from '../statistics/mediaDiagnostics.ts';
import '../statistics/measurements.css';

type Numeric = number | null | undefined;

const soundTexts = {
  unavailable: 'hdMedia.audioUnavailable',
  publishing: 'hdMedia.audioOn',
  muted: 'hdMedia.audioMuted',
  ended: 'hdMedia.audioEnded',
  off: 'hdMedia.audioOff',
} as const;

const isLacking = (sound: keyof typeof soundTexts) => sound === 'unavailable' || sound === 'ended';

/** What a shared screen really delivers, beside what was asked for. Of the others' screens, what their owner says. */
export function MediaQualityIndicator({ shareId, isLocal }: { shareId: string; isLocal: boolean }) {
  const { t, locale } = useTranslation('voice');
  const wanted = useSyncExternalStore(mediaQualityPreferences.subscribe, mediaQualityPreferences.getScreen);
  const { connected, serverVersion, systemAudio, adaptation, shares } = useStoreValue(mediaDiagnosticsStore);
  const { capture, outbound, inbound, render, publisher } = (connected && shares[shareId]) || {};
  const sample = isLocal ? outbound : inbound;
  const owner = isLocal ? undefined : publisher;
  const source = isLocal ? capture : publisher;
  const unknown = t('hdMedia.unknown');

  const write = createMeasurementWriter(locale, unknown);
  const size = (width: Numeric, height: Numeric, rate?: Numeric) =>
    width && height
      ? `${Math.round(width)} × ${Math.round(height)}${isNumber(rate) ? ` · ${write(rate, 'FPS')}` : ''}`
      : unknown;
  const aim = isLocal ? wanted : publisher;
  const target = aim ? `${t(`hdMedia.quality.${toOfferedTarget(aim.preset)}`)} · ${aim.frameRate} FPS` : unknown;
  const captured = size(source?.width, source?.height, isLocal ? capture?.frameRate : publisher?.captureFrameRate);
  const sent = size(outbound?.width, outbound?.height, outbound?.fps);
  const received = size(inbound?.width, inbound?.height, inbound?.fps);
  const sound = isLocal ? (connected ? systemAudio : 'off') : publisher?.systemAudio;
  const sayOfSound = (of: keyof typeof soundTexts) =>
    owner ? joinLabel(t('hdMedia.publisherReported'), t(soundTexts[of]), locale) : t(soundTexts[of]);
  const byOwner = (label: string) => (owner ? `${label} (${t('hdMedia.publisherReported')})` : label);

  const rows = [
    [byOwner(t('hdMedia.target')), target],
    [byOwner(t('hdMedia.source')), size(source?.sourceWidth, source?.sourceHeight)],
    [byOwner(t('hdMedia.capture')), captured],
    [t('hdMedia.sent'), sent],
    [t('hdMedia.received'), received],
    [t('hdMedia.rendered'), size(render?.width, render?.height, render?.frameRate)],
    [t('hdMedia.actualBitrate'), write(sample?.bitrateKbps, 'kbps')],
    [t('hdMedia.codec'), sample?.codecs.map(({ mimeType }) => mimeType).join(', ') || unknown],
    [t('hdMedia.rtt'), write(sample?.rttMs, 'ms')],
    [t('hdMedia.jitter'), write(sample?.jitterMs, 'ms')],
    [t('hdMedia.packetLoss'), write(sample?.packetLossPct, '%')],
    [t('hdMedia.encode'), write(outbound?.encodeMsPerFrame, 'ms')],
    [t('hdMedia.decode'), write(inbound?.decodeMsPerFrame, 'ms')],
    [t('hdMedia.transport'), sample?.transport.protocol?.toUpperCase() ?? unknown],
    [t('hdMedia.candidate'), sample?.transport.localCandidateType ?? unknown],
    [t('hdMedia.server'), (connected && serverVersion) || unknown],
  ] as const;
  return (
    <section className="voice-measurements" aria-label={t('hdMedia.screenTitle')}>
      {!connected && <p role="status">{t('hdMedia.waiting')}</p>}
      <KeyValue
        rows={
          isLocal
            ? [
                { label: t('hdMedia.target'), value: target },
                { label: t('hdMedia.capture'), value: captured },
                { label: t('hdMedia.sent'), value: sent },
              ]
            : [{ label: t('hdMedia.received'), value: received }]
        }
      />
      {sound && (isLacking(sound) ? <Notice>{sayOfSound(sound)}</Notice> : <p>{sayOfSound(sound)}</p>)}
      {isLocal && capture?.isSourceSmaller && <Notice>{t('hdMedia.sourceLimited')}</Notice>}
      {isLocal && capture?.isRefused && <Notice>{t('hdMedia.constraintFallback')}</Notice>}
      {isLocal && connected && adaptation !== 'none' && <Notice>{t('hdMedia.adapted')}</Notice>}
      <Disclosure heading={t('hdMedia.details')}>
        <KeyValue rows={rows.map(([label, value]) => ({ label, value }))} />
      </Disclosure>
    </section>
  );
}

const isNumber = (value: Numeric): value is number => typeof value === 'number' && Number.isFinite(value);
