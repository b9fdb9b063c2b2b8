/** Whether something on the way has answered in the backend's place, as when nobody is there behind it. */
export const isFromGateway = (status: number): boolean =>
  (status >= 502 && status <= 504) || (status >= 520 && status <= 530);
