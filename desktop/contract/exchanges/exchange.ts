import type { Reader } from './reader.ts';

/** How a request's payload is read. The host always does; the bridge may, to spare the way to the host. */
export interface Payload<T> {
  read: Reader<T>;
  /** The code that a refused payload is answered with. */
  refusal: string;
}

/** One row for each request of an area: null where nothing is sent. */
export type Payloads<Requests> = {
  [Name in keyof Requests]: Requests[Name] extends () => unknown
    ? null
    : Requests[Name] extends (payload: infer Sent) => unknown
      ? Payload<Sent>
      : never;
};

/** How the bridge reads what the host pushes. Anything else is dropped. */
export type PushReaders<Pushes> = { [Name in keyof Pushes]: Reader<Pushes[Name]> };
