import { readBuildSettings } from './readBuildSettings.ts';

/** The local backend reads these files as well, and no build has given it anything. */
export const buildSettings = readBuildSettings(import.meta.env ?? {});
