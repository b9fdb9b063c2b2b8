/** Arguments that tell the page process of a toast window what its document may answer. */
export const notificationToastRole = '--zuvan-window-role=notification-toast';
export const incomingCallToastRole = '--zuvan-window-role=incoming-call-toast';
