import { use, useEffect } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { DeskFrameContext } from './frame/deskFrame.ts';

const lost = new Set(['ACCOUNT_INACTIVE', 'AUTH_REQUIRED', 'MFA_REQUIRED', 'PERMISSION_DENIED', 'STEP_UP_REQUIRED']);

/** Whether a refusal is about the person rather than about what they asked for. */
export const mayHaveLostAccess = ({ status, code }: ServiceError): boolean => status === 403 || lost.has(String(code));

/** Finds out anew what the person may open as soon as the backend refuses them what a desk reads. */
export function useAccessCheck(...reads: readonly Loaded<unknown>[]): void {
  const { checkAccess } = use(DeskFrameContext);
  const isRefused = reads.some(one => 'error' in one && one.error !== undefined && mayHaveLostAccess(one.error));
  useEffect(() => {
    if (isRefused) checkAccess();
  }, [isRefused, checkAccess]);
}
