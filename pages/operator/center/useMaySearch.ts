import { use } from 'react';
import { DeskFrameContext } from './frame/deskFrame.ts';

/** Whether the backend searches the list of the open desk for this person. */
export const useMaySearch = (): boolean => use(DeskFrameContext).maySearch;
