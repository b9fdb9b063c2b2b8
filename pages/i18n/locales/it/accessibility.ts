import type { Translation } from '../../catalogues/catalogue.ts';
import type { accessibility as english } from '../en/accessibility.ts';

export const accessibility = {} satisfies Translation<typeof english>;
