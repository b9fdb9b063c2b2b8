import { appConfiguration } from './appConfiguration.ts';

/** What pages and functions have agreed on. */
export const apiVersion = '1';

/** Tells a serverless function who is calling. The host's proxy admits these two product headers and no others. */
export const compatibilityHeaders = (): Record<string, string> => ({
  'x-zuvan-api-version': apiVersion,
  'x-zuvan-client-version': appConfiguration.version,
});
