import { useEffect, useRef, useState } from 'react';

const patience = 3_000;

/** Whether the pointer has lain still for a while: whoever only watches wants to see nothing but the picture. */
export function useResting() {
  const [isResting, setResting] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  function onPointerMove() {
    clearTimeout(timer.current);
    setResting(false);
    timer.current = setTimeout(() => setResting(true), patience);
  }
  return { isResting, onPointerMove };
}
