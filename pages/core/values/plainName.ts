import { limitMarks } from './limitMarks.ts';

/** They turn the order of all that follows on the same line. */
const turning = /[\u202a-\u202e\u2066-\u2069]/g;

/** Whether some name in a text has such marks. Hardly any has. */
export const hasTurned = (text: string): boolean => text.search(turning) !== -1;

/** What somebody calls themselves or a file, without marks that would change how the words beside it read. */
export const plainName = (name: string): string => limitMarks(name).replace(turning, '');
