import { ipcRenderer } from 'electron';
import type { Payload } from '../contract/exchanges/exchange.ts';
import {
  type Ask,
  payloads,
  type Reply,
  type RequestName,
  type Requests,
  type ResultRequests,
} from '../contract/exchanges/exchanges.ts';

/** Requests that carry nothing. */
type Question = { [Name in RequestName]: Parameters<Requests[Name]> extends [] ? Name : never }[RequestName];

/** What the platform puts before an error of the host's. Pages compare the bare text. */
const remoteError = /^Error invoking remote method '[^']*': (?:\w+: )?/;

export async function invokeWhitelisted<Name extends RequestName>(
  name: Name,
  ...sent: unknown[]
): Promise<Reply<Name>> {
  try {
    return await ipcRenderer.invoke(name, ...sent);
  } catch (error) {
    throw new Error((error as Error).message.replace(remoteError, ''));
  }
}

/** Whatever a page passes stays behind: a member used as a listener gets an event, which can't be sent. */
export const ask =
  <Name extends Question>(name: Name): Ask<Name> =>
  () =>
    invokeWhitelisted(name);

/** Leaves it to the host to read the payload. */
export const send =
  <Name extends Exclude<RequestName, Question>>(name: Name): Ask<Name> =>
  (...sent) =>
    invokeWhitelisted(name, ...sent);

/** Reads the payload as the host will, to refuse it without asking. */
export function sendChecked<Name extends Exclude<keyof ResultRequests, Question>>(
  name: Name,
  code?: string,
): Ask<Name> {
  const { read, refusal } = payloads[name] as Payload<unknown>;
  return async (...sent) => {
    const payload = read(sent[0]);
    return payload === null
      ? ({ ok: false, native: true, error: code ?? refusal } as Reply<Name>)
      : invokeWhitelisted(name, payload);
  };
}
