import { isCompanionWindow } from '#core/backend/pageRuntime.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';

/** Tells style sheets, tests and other services what kind of window this is. */
export function applyRuntimeMarks(): void {
  runtimeTelemetry.initialize();
  runtimeTelemetry.markStartup('renderer_loaded');
  const { dataset } = document.documentElement;
  const host = bridge()?.getRuntimeInfo?.();
  dataset.runtime = host?.runtime ?? 'browser';
  if (host) dataset.platform = host.platform;
  markCompanionWindow(isCompanionWindow());
}

export function markCompanionWindow(isCompanion: boolean): void {
  const { dataset } = document.documentElement;
  if (isCompanion) dataset.companionWindow = 'true';
  else delete dataset.companionWindow;
}
