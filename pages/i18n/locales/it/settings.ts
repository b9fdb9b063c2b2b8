import type { Translation } from '../../catalogues/catalogue.ts';
import type { settings as english } from '../en/settings.ts';

export const settings = {} satisfies Translation<typeof english>;
