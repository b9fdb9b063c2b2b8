import { readBuildSettings } from './readBuildSettings.ts';

export const buildSettings = readBuildSettings(import.meta.env);
