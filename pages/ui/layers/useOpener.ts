import { type RefObject, useState } from 'react';

/**
 * For the widget library, as `finalFocus`: whoever had the focus before has it again, unless it has gone on elsewhere.
 * What lies in a layer may take the focus before the library looks who had it.
 */
export function useOpener(isOpen: boolean, layer: RefObject<Element | null>): () => HTMLElement | false | null {
  const [last, setLast] = useState(() => ({ isOpen, opener: document.activeElement }));
  if (isOpen !== last.isOpen) setLast({ isOpen, opener: isOpen ? document.activeElement : last.opener });
  return () => {
    const { activeElement, body } = document;
    if (activeElement !== body && !layer.current?.contains(activeElement)) return false;
    const { opener } = last;
    return opener instanceof HTMLElement && opener !== body && opener.isConnected ? opener : null;
  };
}
