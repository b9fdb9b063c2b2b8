import { isRecord } from '../values/isRecord.ts';

export interface SerializedError {
  name: string;
  message: string;
  stack: string;
  code?: string | number;
}

/** Turns whatever was raised into a plain record. The backend client's errors are records and not always errors. */
export function serializeError(error: unknown): SerializedError {
  if (!isRecord(error)) return { name: 'Error', message: String(error), stack: '' };
  const { name, message, stack, code } = error;
  return {
    name: typeof name === 'string' && name ? name : 'Error',
    message: typeof message === 'string' ? message : '',
    stack: typeof stack === 'string' ? stack : '',
    ...((typeof code === 'string' || typeof code === 'number') && { code }),
  };
}
