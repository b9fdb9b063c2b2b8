import { appConfiguration } from '../config/appConfiguration.ts';
import { type ClientVersionStatus, evaluateClientVersion } from '../config/clientVersion.ts';
import { deriveStore } from '../state/deriveStore.ts';
import { createStore, type ReadableStore } from '../state/store.ts';
import { remoteConfigService } from './remoteConfigService.ts';

const evaluate = () => evaluateClientVersion(remoteConfigService.getSnapshot(), appConfiguration.version);
const store = createStore(evaluate());
remoteConfigService.subscribe(() => store.set(evaluate()));

/** This client against the versions that the remote configuration asks for. */
export const clientVersionStatus: ReadableStore<ClientVersionStatus> = store;

/** A remembered configuration may be long out of date: only the servers' own word closes the application. */
export const isUpdateRequired: ReadableStore<boolean> = deriveStore(
  { store },
  ({ store: { status, source } }) => status === 'update_required' && source === 'remote',
);
