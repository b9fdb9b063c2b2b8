import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { createMeasurementWriter } from '../statistics/createMeasurementWriter.ts';
import { mediaDiagnosticsStore } from '../statistics/mediaDiagnostics.ts';
import { directCalls } from './directCalls.ts';
import { summarizeSamples } from './parts/summarizeSamples.ts';
import '../statistics/measurements.css';

/** How the person's call between two gets across, for those who help them with it. */
export function DmCallDiagnostics() {
  const { t } = useTranslation('voice');
  const [isOpen, setOpen] = useState(false);
  const callId = useShellValue(
    ({ use }) => use(directCalls),
    ({ active }) => active?.id,
  );
  if (!callId) return null;
  return (
    <div className="voice-measurements">
      <Disclosure onToggle={({ currentTarget }) => setOpen(currentTarget.open)} heading={t('call.diagnostics')}>
        {isOpen && <Figures callId={callId} />}
        <p>{t('call.diagnosticsPrivacy')}</p>
      </Disclosure>
    </div>
  );
}

/** Measuring goes on only while this is on the screen. */
function Figures({ callId }: { callId: string }) {
  const { t, locale } = useTranslation('voice');
  const { roomName, people, quality } = useShellValue(
    ({ use }) => use(voiceSession),
    ({ roomName, participants, connectionQuality }) => ({
      roomName,
      people: participants.length,
      quality: connectionQuality,
    }),
  );
  const { samples, lifecycle } = useStoreValue(mediaDiagnosticsStore, ({ samples, lifecycle }) => ({
    samples,
    lifecycle,
  }));
  const write = createMeasurementWriter(locale, t('call.unreported'));
  const { pingMs, jitterMs, packetLossPercent } = summarizeSamples(samples);
  return (
    <KeyValue
      rows={[
        { label: t('room.quality'), value: t(`call.quality.${quality}`) },
        { label: t('call.id'), value: callId.slice(0, 8) },
        { label: t('call.room'), value: roomName ?? t('hdMedia.unknown') },
        { label: t('call.participants'), value: people },
        { label: t('call.reconnections'), value: lifecycle.reconnectCount },
        {
          label: t('call.pingJitter'),
          value: pingMs === undefined ? write(pingMs) : `${write(pingMs, 'ms')} / ${write(jitterMs ?? 0, 'ms')}`,
        },
        { label: t('hdMedia.packetLoss'), value: write(packetLossPercent, '%') },
      ]}
    />
  );
}
