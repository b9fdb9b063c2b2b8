import { callFunction } from '#core/backend/callFunction.ts';
import { followSession, isCurrent, readIdentity } from '#core/backend/requestIdentity.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isCount } from '#core/values/isCount.ts';
import { isRecord } from '#core/values/isRecord.ts';

const statuses = ['none', 'creating', 'samples', 'verified', 'training', 'ready'] as const;

/** How far somebody is with the voice in which their streams are translated. */
export type DubVoiceState =
  | { readonly enabled: false }
  | {
      readonly enabled: true;
      /** Nothing new can be begun. */
      readonly maintenanceOnly: boolean;
      readonly status: (typeof statuses)[number];
      /** Of what was recorded so far. */
      readonly sampleSeconds: number;
      /** What has to be read aloud: a picture in Base64. */
      readonly captcha: string | null;
    };

export type DubVoiceStep =
  | { readonly action: 'state' | 'challenge' | 'train' | 'refresh' | 'delete' }
  | { readonly action: 'create'; readonly language: string }
  | { readonly action: 'sample' | 'verify'; readonly recording: Blob };

/** What people agree to before their voice is built. The backend must mean the same. */
export const dubVoicePolicyVersion = '2026-11-15';

const patience = 19_000;
const mostSeconds = 7_200;
const longestPicture = 184_320;
const picture = /^iVBORw0KGgo[A-Za-z\d+/]*={0,2}$/;

export function readDubVoiceState(reply: unknown): DubVoiceState | null {
  if (!isRecord(reply) || typeof reply.enabled !== 'boolean') return null;
  if (!reply.enabled) return { enabled: false };
  const { maintenanceOnly, sampleSeconds, captcha } = reply;
  const status = statuses.find(known => known === reply.status);
  if (!status || !isCount(sampleSeconds) || sampleSeconds > mostSeconds) return null;
  const isPicture = typeof captcha === 'string' && captcha.length <= longestPicture && picture.test(captcha);
  return {
    enabled: true,
    maintenanceOnly: maintenanceOnly === true,
    status,
    sampleSeconds: Number(sampleSeconds),
    captcha: isPicture ? captcha : null,
  };
}

/** An answer counts only for the sign-in that asked. */
const createDubVoiceService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** Takes one step, and answers how it stands then. Null without an answer that counts. */
  async requestDubVoice(userId: string, step: DubVoiceStep, signal?: AbortSignal): Promise<DubVoiceState | null> {
    const client = getClient();
    if (!client || signal?.aborted) return null;
    let isOvertaken = false;
    const stop = followSession(client, () => {
      isOvertaken = true;
    });
    try {
      const identity = await readIdentity(client, userId);
      if (!identity || signal?.aborted) return null;
      const recording = 'recording' in step ? step.recording : undefined;
      const wish = 'language' in step ? { language: step.language, policyVersion: dubVoicePolicyVersion } : undefined;
      const { reply, error } = await callFunction(client, `live-dub-voice?action=${step.action}`, recording ?? wish, {
        headers: {
          Authorization: `Bearer ${identity.accessToken}`,
          ...(recording && { 'Content-Type': recording.type }),
        },
        timeout: patience,
        ...(signal && { signal }),
      });
      const isTheirs = !isOvertaken && getClient() === client && (await isCurrent(identity));
      return error || signal?.aborted || !isTheirs ? null : readDubVoiceState(reply);
    } catch {
      return null;
    } finally {
      stop();
    }
  },
});

export const dubVoiceService = createDubVoiceService(serviceBackend);
