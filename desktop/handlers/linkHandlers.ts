import type { Handlers } from '../exchanges/handlers.ts';
import { openExternalSafely } from '../links/openExternal.ts';

export const linkHandlers: Handlers<'externalOpenUrl'> = {
  externalOpenUrl: (_caller, url) => openExternalSafely(url),
};
