import type { CallRequests } from '../contract/exchanges/callExchanges.ts';
import type { Handlers } from '../exchanges/handlers.ts';
import type { IncomingCallToast } from '../toasts/incomingCallToast.ts';

export const createCallHandlers = (card: IncomingCallToast): Handlers<keyof CallRequests> => ({
  incomingCallShow: ({ contents }, call) => card.showIncomingCallToast(contents, call),
  incomingCallDismiss: card.dismissIncomingCallToast,
  incomingCallRespond: (_caller, action) => card.handleIncomingCallToastResponse(action),
});
