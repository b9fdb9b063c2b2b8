import type { Catalogue } from '../catalogues/catalogue.ts';
import { addEnglish } from './localeResources.ts';

const files = import.meta.glob<Record<string, Catalogue>>('./en/running/*.ts', { eager: true });

/** What only those read who run a business or the service. Imported for its effect by their ways in. */
export const runningEnglish = Object.assign({}, ...Object.values(files)) as Readonly<Record<string, Catalogue>>;

addEnglish(runningEnglish);
