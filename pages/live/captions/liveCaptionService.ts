/*
 * Sends caption requests to the backend function and hands back a parsed status or one of two
 * failures. The sign-in is read first, checked before the call and checked again after it, because
 * the person can change while the reply is on its way. One abort signal, made of the time limit
 * and the caller's own signal, covers all of these steps.
 */
import type { UiLanguageCode } from '#contract/languages.ts';
import { callFunction } from '#core/backend/callFunction.ts';
import { followSession, isCurrent, readIdentity } from '#core/backend/requestIdentity.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { unlessEnded } from '#core/state/unlessEnded.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { LIVE_CAPTION_POLICY_VERSION, type LiveCaptionStatus, parseLiveCaptionStatus } from './liveCaptionStatus.ts';

export type LiveCaptionRequest = { readonly sessionId: string; readonly userId: string } & (
  | {
      readonly action: 'status';
      /** In which language this person reads, and whether they want to. */
      readonly targetLanguage: UiLanguageCode;
      readonly listen: boolean;
    }
  | { readonly action: 'stop'; readonly language: UiLanguageCode }
  | {
      readonly action: 'start';
      /** What the broadcaster speaks. */
      readonly language: UiLanguageCode;
      /** Only where they agreed to be dubbed. */
      readonly dubConsentVersion?: string | undefined;
    }
);

/**
 * In milliseconds, for the whole request and not for each step.
 */
const patience = 18_000;
const signedOut = failure('AUTH_INVALID');
const unavailable = failure('TRANSLATION_UNAVAILABLE');

/** Asks for the captions of a stream, starts and stops them. An answer counts only for the sign-in that asked. */
export const createLiveCaptionService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  async request(
    { userId, ...request }: LiveCaptionRequest,
    signal?: AbortSignal,
  ): Promise<ServiceResult<LiveCaptionStatus, 'AUTH_INVALID' | 'TRANSLATION_UNAVAILABLE'>> {
    const client = getClient();
    if (!client) return unavailable;
    const ended = AbortSignal.any([AbortSignal.timeout(patience), ...(signal ? [signal] : [])]);
    let isOvertaken = false;
    // Notices a change of session at any moment in between, even one that the comparisons before
    // and after the call would miss.
    const stop = followSession(client, () => {
      isOvertaken = true;
    });
    try {
      const identity = await unlessEnded(ended, readIdentity(client, userId));
      // Asked twice, so it is a function: the flag, the client and the session can each have
      // changed since the last time.
      const isStillTheirs = async () =>
        identity !== null && !isOvertaken && getClient() === client && (await unlessEnded(ended, isCurrent(identity)));
      if (!identity || !(await isStillTheirs())) return signedOut;
      // Only a start carries the policy version, as that is where consent is given. For other
      // actions this is false, and spreading false adds nothing.
      const policy = request.action === 'start' && { policyVersion: LIVE_CAPTION_POLICY_VERSION };
      const options = {
        headers: { Authorization: `Bearer ${identity.accessToken}` },
        signal: ended,
        timeout: patience,
      };
      // `userId` was taken out of `request` above and isn't sent in the body; the access token in
      // the header tells who asks.
      const call = callFunction(client, 'live-captions', { ...request, ...policy }, options);
      const { reply, error } = await unlessEnded(ended, call);
      // Comes before the reply is looked at, so a changed sign-in gives 'AUTH_INVALID' even when
      // the call itself failed.
      if (!(await isStillTheirs())) return signedOut;
      const data = error ? null : parseLiveCaptionStatus(reply, request.sessionId);
      return data ? { ok: true, data } : unavailable;
    } catch {
      // Timeouts, aborts by the caller and thrown errors all end here, so `request` resolves with
      // a failure instead of rejecting.
      return unavailable;
    } finally {
      // Runs on the early returns as well; otherwise each request would leave a session listener
      // behind.
      stop();
    }
  },
});

export type LiveCaptionService = ReturnType<typeof createLiveCaptionService>;

export const liveCaptionService = createLiveCaptionService(serviceBackend);
