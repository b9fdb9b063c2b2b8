import { createContext, use, useEffect } from 'react';
import { deriveStore } from '../state/deriveStore.ts';
import { createStore, type Store } from '../state/store.ts';
import type { ServiceError } from '../values/serviceResult.ts';

/** Where people look: at the window, or at a dialog in front of it. */
export interface FailurePlace {
  /** An opened dialog reads before it has a frame, in which what failed can be told. */
  readonly isFramed: boolean;
}

export const windowPlace: FailurePlace = { isFramed: true };
export const FailurePlaceContext = createContext(windowPlace);

interface Failure {
  readonly error: ServiceError;
  readonly place: FailurePlace;
  reload(): void;
}

const failures = createStore<readonly Failure[]>([]);
const told = createStore<readonly { readonly error: ServiceError }[]>([]);

/** What couldn't be read and no view tells of, so that people would take it for nothing. */
export const untoldFailures = deriveStore({ failures, told }, ({ failures, told }) =>
  failures.filter(({ error }) => !told.some(one => one.error === error)),
);

function keepIn<One>(store: Store<readonly One[]>, one: One): () => void {
  store.update(all => [...all, one]);
  return () => store.update(all => all.filter(other => other !== one));
}

const silentCodes = new Set(['NOT_OFFERED', 'NOT_FOUND', 'PERMISSION_DENIED', 'NETWORK']);

/** Nobody misses what isn't there for them, and the title bar tells of a lost connection. */
const isSilent = ({ code, status }: ServiceError) => silentCodes.has(code) || status === 403 || status === 404;

/** For what hands out a failure to views: the view tells of it with `useFailure`, or else the window does. */
export function useUntold(error: ServiceError | undefined, reload: () => void): void {
  const place = use(FailurePlaceContext);
  useEffect(() => {
    if (error && !isSilent(error)) return keepIn(failures, { error, place, reload });
  }, [error, place, reload]);
}

/** Somebody tells people of this one. Answers the function that ends that. */
export const tell = (error: ServiceError): (() => void) => keepIn(told, { error });
