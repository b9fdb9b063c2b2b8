import { createContext } from 'react';

/** What stands around every desk. */
export interface DeskFrame {
  readonly title: string;
  /** Of which part of the center it is. */
  readonly group: string | undefined;
  /** Asks again what the person may open. */
  checkAccess(): void;
  leaveCenter(): void;
  /** Where there is no room for the list of desks beside the desk. */
  readonly openMenu: (() => void) | undefined;
}

export const DeskFrameContext = createContext<DeskFrame>({
  title: '',
  group: undefined,
  openMenu: undefined,
  checkAccess() {},
  leaveCenter() {},
});
