import { createContext, useContext } from 'react';

/** The words that widgets say by themselves. */
export interface UiTexts {
  close: string;
  clear: string;
  cancel: string;
}

/** What widgets need to know of the application around them. */
export interface UiSurroundings {
  texts: UiTexts;
  locale: string;
  isOffline: boolean;
}

export const UiSurroundingsContext = createContext<UiSurroundings>({
  locale: 'en',
  isOffline: false,
  texts: { close: 'Close', clear: 'Clear', cancel: 'Cancel' },
});

export const useUiSurroundings = () => useContext(UiSurroundingsContext);
export const useUiTexts = () => useUiSurroundings().texts;
