import { appConfiguration } from '../config/appConfiguration.ts';
import { type ClientVersionStatus, evaluateClientVersion } from '../config/clientVersion.ts';
import { createStore, type ReadableStore } from '../state/store.ts';
import { remoteConfigService } from './remoteConfigService.ts';

const evaluate = () => evaluateClientVersion(remoteConfigService.getSnapshot(), appConfiguration.version);
const store = createStore(evaluate());
remoteConfigService.subscribe(() => store.set(evaluate()));

/** This client against the versions that the remote configuration asks for. */
export const clientVersionStatus: ReadableStore<ClientVersionStatus> = store;
