import type { Catalogue } from '../catalogues/catalogue.ts';
import { addEnglish } from './localeResources.ts';

const files = import.meta.glob<Record<string, Catalogue>>(['./en/*.ts', '!./en/auth.ts'], { eager: true });

/** What nobody reads before the workspace. Imported for its effect by all that may say it. */
export const laterEnglish = Object.assign({}, ...Object.values(files)) as Readonly<Record<string, Catalogue>>;

addEnglish(laterEnglish);
