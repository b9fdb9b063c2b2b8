import type { BrowserWindow, WebContents } from 'electron';
import type { PlainRequests, RequestName, ResultRequests } from '../contract/exchanges/exchanges.ts';

/** The page that asks. Its sender rule has let it through already. */
export interface Caller {
  contents: WebContents;
  /** The window that shows the page, unless it is gone. */
  window: BrowserWindow | null;
  /** To be asked again after each wait for a person: by then the page may show something else. */
  isStillTrusted(): boolean;
}

/**
 * What the host does for its pages: a function for each exchange, named like it. It gets the payload as its reader
 * left it and answers the result's fields; to refuse, it throws a `Refusal`. An exchange whose answer has a form of its
 * own gives its function whatever the page sent.
 */
export type Handlers<Names extends RequestName = RequestName> = {
  [Name in Names]: Name extends keyof ResultRequests
    ? (caller: Caller, ...sent: Parameters<ResultRequests[Name]>) => Soon<ReturnType<ResultRequests[Name]>>
    : Name extends keyof PlainRequests
      ? (caller: Caller, ...sent: unknown[]) => Soon<ReturnType<PlainRequests[Name]>>
      : never;
};

type Soon<T> = T | Promise<T>;

/** Reaches the page as a result whose `error` is this code. */
export class Refusal extends Error {
  override readonly name = 'Refusal';
}
