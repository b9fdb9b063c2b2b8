import { createProcedureCalls } from '#core/backend/createProcedureCalls.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure } from '#core/values/serviceResult.ts';

const unavailable = failure('UNAVAILABLE', 'Channel subscriptions gave no readable answer.');

/** Calls the procedures of the paid channels. */
export const createSubscriptionCalls = (backend: Pick<ServiceBackend, 'getClient'>) =>
  createProcedureCalls(backend, unavailable);
