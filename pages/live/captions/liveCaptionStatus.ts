import type { UiLanguageCode } from '#contract/languages.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isSupportedUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { listDubTargets } from '#voice/dubbing/dubTargets.ts';

/** What broadcasters agree to. The backend must mean the same. */
export const LIVE_CAPTION_POLICY_VERSION = '2026-11-15';

const words = ['starting', 'active', 'stopping', 'stopped', 'failed'] as const;

/** How the captions of a stream stand. */
export interface LiveCaptionStatus {
  readonly sessionId: string;
  /** Whether this stream can have captions at all. */
  readonly configured: boolean;
  readonly roomName: string;
  readonly broadcasterIdentity: string;
  readonly canManage: boolean;
  readonly policyVersion: string;
  readonly status: (typeof words)[number];
  /** This and the next three are there once captions have begun, and differ each time that they do. */
  readonly captionId?: string;
  readonly generation?: number;
  readonly workerIdentity?: string;
  readonly sourceLanguage?: UiLanguageCode;
  readonly dubAvailable: boolean;
  /** The languages in which the broadcaster can be heard. */
  readonly dubTargets: readonly UiLanguageCode[];
}

const fields: Readonly<Record<string, (value: unknown) => boolean>> = {
  configured: isBoolean,
  roomName: isText,
  broadcasterIdentity: isText,
  canManage: isBoolean,
  policyVersion: value => value === LIVE_CAPTION_POLICY_VERSION,
  status: value => words.some(word => word === value),
};

/** Null for an answer that can't be trusted. */
export function parseLiveCaptionStatus(reply: unknown, sessionId: string): LiveCaptionStatus | null {
  if (!isRecord(reply) || reply.sessionId !== sessionId) return null;
  if (!Object.entries(fields).every(([name, isRight]) => isRight(reply[name]))) return null;
  const { captionId, generation, workerIdentity, sourceLanguage } = reply;
  if (typeof captionId === 'string') {
    const isRun = Number.isSafeInteger(generation) && (generation as number) >= 1;
    if (!isRun || workerIdentity !== `zuvan-live-captions:${captionId}`) return null;
    if (!isSupportedUiLanguage(sourceLanguage)) return null;
  }
  const offered: readonly unknown[] = Array.isArray(reply.dubTargets) ? reply.dubTargets : [];
  const possible = isSupportedUiLanguage(sourceLanguage) ? listDubTargets(sourceLanguage) : [];
  const dubTargets = possible.filter(language => offered.includes(language));
  return { ...reply, dubAvailable: reply.dubAvailable === true, dubTargets } as unknown as LiveCaptionStatus;
}

function isText(value: unknown): value is string {
  return typeof value === 'string';
}
function isBoolean(value: unknown): value is boolean {
  return typeof value === 'boolean';
}
