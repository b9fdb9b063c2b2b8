import type { ClientVersionStatus } from '../config/clientVersion.ts';
import type { ReadableStore } from '../state/store.ts';

/** This client against the versions that the remote configuration asks for. */
export declare const clientVersionStatus: ReadableStore<ClientVersionStatus>;
