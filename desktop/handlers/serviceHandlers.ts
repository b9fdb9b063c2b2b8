import { app } from 'electron';
import type { Handlers } from '../exchanges/handlers.ts';
import { createEdgeApiTransport } from '../services/edgeApiTransport.ts';
import { createLocalLinkPreviewTransport, resolveHostedLinkPreview } from '../services/linkPreview.ts';

/** Without an origin the page of an installed application reaches no serverless function. */
export function createServiceHandlers(origin: string | undefined): Handlers<'edgeApiRequest' | 'localLinkPreview'> {
  const callFunction = createEdgeApiTransport({ origin });
  const previewLocally = createLocalLinkPreviewTransport(process.env);
  return {
    edgeApiRequest: (caller, request) => callFunction(request, caller.contents.getUserAgent()),
    localLinkPreview: (_caller, request) =>
      app.isPackaged ? resolveHostedLinkPreview(request) : previewLocally(request),
  };
}
