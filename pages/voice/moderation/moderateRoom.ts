import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { compatibilityHeaders } from '#core/config/apiCompatibility.ts';
import { renameRefusal, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';

/** Silences somebody in a room, ends their screen or sends them out. Where that isn't known yet, the request isn't either. */
export const moderateRoom = async (
  getClient: ServiceBackend['getClient'],
  body: object,
  otherwise: ServiceFailure,
): Promise<ServiceResult> =>
  renameRefusal(
    await ask(
      getClient,
      client => client.functions.invoke('livekit-moderation', { body, headers: compatibilityHeaders() }),
      otherwise,
    ),
    { VALIDATION_ERROR: 'NOT_OFFERED' },
  );
