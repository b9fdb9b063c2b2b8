import { useState } from 'react';
import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { VoiceSessionSnapshot } from '../../session/voiceSnapshot.ts';
import { createMeasurementWriter } from '../../statistics/createMeasurementWriter.ts';
import { mediaDiagnosticsStore } from '../../statistics/mediaDiagnostics.ts';
import type { MediaStatsSample } from '../../statistics/mediaStatsSample.ts';
import '../../statistics/measurements.css';

/** What a running call really sends and receives. Outside of a call there is nothing to tell. */
export function AudioMeasurements({ voice }: { voice: ReadableStore<VoiceSessionSnapshot> }) {
  const { t, locale } = useTranslation('voice');
  const { roomName, quality } = useStoreValue(voice, ({ roomName, audioQuality }) => ({
    roomName,
    quality: audioQuality,
  }));
  const [isOpen, setOpen] = useState(false);
  if (!roomName) return null;
  const { appliedProfile, captureSampleRate, captureChannels, publishBitrate } = quality;
  const write = createMeasurementWriter(locale, t('hdMedia.unknown'));
  return (
    <div className="voice-measurements">
      <p role="status">
        {appliedProfile
          ? [
              joinLabel(t('hdMedia.sampleRate'), write(captureSampleRate, 'Hz'), locale),
              joinLabel(t('hdMedia.channels'), write(captureChannels), locale),
            ].join(' · ')
          : t('hdMedia.waiting')}
      </p>
      {appliedProfile === 'music-mono' && <Notice>{t('hdMedia.musicMono')}</Notice>}
      <Disclosure onToggle={({ currentTarget }) => setOpen(currentTarget.open)} heading={t('hdMedia.details')}>
        <KeyValue rows={[{ label: t('hdMedia.bitrateLimit'), value: write(publishBitrate / 1000, 'kbps') }]} />
        {isOpen && <Samples />}
        <p>{t('hdMedia.endToEndUnmeasured')}</p>
      </Disclosure>
    </div>
  );
}

/** Measuring goes on only while this is on the screen. */
function Samples() {
  const { t, locale } = useTranslation('voice');
  const write = createMeasurementWriter(locale, t('hdMedia.unknown'));
  const samples = useStoreValue(mediaDiagnosticsStore, ({ samples }) =>
    samples.filter(({ source }) => source !== 'screen-video'),
  );
  if (!samples.length) return <p role="status">{t('hdMedia.waiting')}</p>;

  const describe = (sample: MediaStatsSample) => [
    { label: t('hdMedia.codec'), value: sample.codecs.map(({ mimeType }) => mimeType).join(', ') || write(null) },
    { label: t('hdMedia.actualBitrate'), value: write(sample.bitrateKbps, 'kbps') },
    { label: t('hdMedia.packetLoss'), value: write(sample.packetLossPct, '%') },
    { label: t('hdMedia.jitter'), value: write(sample.jitterMs, 'ms') },
    { label: t('hdMedia.jitterBuffer'), value: write(sample.jitterBufferMs, 'ms') },
    { label: t('hdMedia.concealment'), value: write(sample.concealmentPct, '%') },
    { label: t('hdMedia.rtt'), value: write(sample.rttMs, 'ms') },
    { label: t('hdMedia.transport'), value: sample.transport.protocol ?? write(null) },
    { label: t('hdMedia.candidate'), value: sample.transport.localCandidateType ?? write(null) },
  ];
  return samples.map(sample => (
    <section key={`${sample.connectionOrdinal}:${sample.source}:${sample.direction}`}>
      <h4>
        {t(sample.source === 'microphone' ? 'hdMedia.speech' : 'hdMedia.systemListening')} ·{' '}
        {t(sample.direction === 'outbound' ? 'hdMedia.sent' : 'hdMedia.received')} #{sample.connectionOrdinal}
      </h4>
      <KeyValue rows={describe(sample)} />
    </section>
  ));
}
