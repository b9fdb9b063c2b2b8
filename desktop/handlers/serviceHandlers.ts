import { app } from 'electron';
import type { Handlers } from '../exchanges/handlers.ts';
import { loadEdgeApiOrigin } from '../services/edgeApiOrigin.ts';
import { createEdgeApiTransport } from '../services/edgeApiTransport.ts';
import { createLocalLinkPreviewTransport, resolveHostedLinkPreview } from '../services/linkPreview.ts';

/** A verification run reaches no serverless function. */
export function createServiceHandlers(isVerification: boolean): Handlers<'edgeApiRequest' | 'localLinkPreview'> {
  const knowsBackend = app.isPackaged && !isVerification;
  const callFunction = createEdgeApiTransport({
    origin: knowsBackend ? loadEdgeApiOrigin(app.getAppPath()) : undefined,
  });
  const previewLocally = createLocalLinkPreviewTransport(process.env);
  return {
    edgeApiRequest: (caller, request) => callFunction(request, caller.contents.getUserAgent()),
    localLinkPreview: (_caller, request) =>
      app.isPackaged ? resolveHostedLinkPreview(request) : previewLocally(request),
  };
}
