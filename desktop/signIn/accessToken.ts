import { isText } from '../contract/exchanges/reader.ts';

/** Whether a text has the form of a signed web token. What it says, only the backend can tell. */
export const isAccessToken = (value: unknown, longest: number): value is string =>
  isText(value, longest) && /^[\w-]+\.[\w-]+\.[\w-]+$/.test(value);
