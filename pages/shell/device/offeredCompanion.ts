import { isCompanionWindow } from '#core/backend/pageRuntime.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { appConfiguration } from '#core/config/appConfiguration.ts';

/** The way to small windows, for the main one and where they are offered. */
export const offeredCompanion = () =>
  appConfiguration.features.companionMode && !isCompanionWindow() ? bridge()?.companion : undefined;
