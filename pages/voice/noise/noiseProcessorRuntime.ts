import type { ProcessorMode } from './noiseShieldState.ts';

export interface NoiseProcessor {
  /** What the microphone's track takes. */
  readonly processor: object;
  setEnabled(isOn: boolean): Promise<unknown>;
  dispose(): Promise<unknown>;
}

export interface NoiseProcessorProvider {
  readonly packageName: string;
  supportsMode(mode: ProcessorMode): boolean;
  createProcessor(mode: ProcessorMode): Promise<NoiseProcessor>;
}

export type LoadNoiseProcessor = () => Promise<
  | { readonly ok: true; readonly provider: NoiseProcessorProvider }
  | { readonly ok: false; readonly code: string; readonly reason: string }
>;

/** The filter made for the media server's client has no free licence, so none is shipped. */
export const loadNoiseProcessor: LoadNoiseProcessor = async () => ({
  ok: false,
  code: 'PROCESSOR_PACKAGE_UNAVAILABLE',
  reason: 'This build has no enhanced noise processor. Standard mode remains active.',
});
