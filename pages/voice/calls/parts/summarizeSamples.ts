import type { MediaStatsSample } from '../../statistics/mediaStatsSample.ts';
import type { DirectCallQualityReport } from './dmCallService.ts';

/** Of all that is sent and heard, in whole numbers. */
export function summarizeSamples(samples: readonly MediaStatsSample[]): Partial<DirectCallQualityReport> {
  const measured = samples.filter(({ status }) => status === 'measured');
  const worst = (name: 'rttMs' | 'jitterMs' | 'packetLossPct') => {
    const values = measured.map(sample => sample[name]).filter(value => value !== null);
    return values.length ? Math.round(Math.max(...values)) : undefined;
  };
  const traffic = (direction: MediaStatsSample['direction']) => {
    const values = measured.filter(sample => sample.direction === direction).map(({ bitrateKbps }) => bitrateKbps ?? 0);
    return values.length ? Math.round(values.reduce((sum, value) => sum + value, 0)) : undefined;
  };
  const codecOf = (kind: 'audio' | 'video') =>
    measured.flatMap(({ codecs }) => codecs).find(({ mimeType }) => mimeType.startsWith(kind))?.mimeType;
  return {
    pingMs: worst('rttMs'),
    jitterMs: worst('jitterMs'),
    packetLossPercent: worst('packetLossPct'),
    uploadKbps: traffic('outbound'),
    downloadKbps: traffic('inbound'),
    audioCodec: codecOf('audio'),
    videoCodec: codecOf('video'),
    connectionType:
      measured.find(({ transport }) => transport.localCandidateType)?.transport.localCandidateType ?? undefined,
  };
}
