import { createContext } from 'react';

/** What dialogs are drawn in; the whole page if undefined. */
export const DialogPlace = createContext<HTMLElement | undefined>(undefined);
