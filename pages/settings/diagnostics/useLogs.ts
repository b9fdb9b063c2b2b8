/*
 * Mirrors the log in React state and gives back the entries with a function that clears both.
 */
import { useEffect, useState } from 'react';
import { type LogEntry, loggingService } from '#core/logging/loggingService.ts';

/** All entries as they come, read once a picture however many there are. */
export function useLogs(): readonly [readonly LogEntry[], () => void] {
  const [entries, setEntries] = useState(loggingService.getLogs);
  useEffect(() => {
    let frame: number | undefined;
    const leave = loggingService.onLog(() => {
      // While a frame is pending, ??= asks for no other, so fifty entries within one frame cost
      // one read and one render.
      frame ??= requestAnimationFrame(() => {
        frame = undefined;
        setEntries(loggingService.getLogs());
      });
    });
    return () => {
      leave();
      if (frame !== undefined) cancelAnimationFrame(frame);
    };
  }, []);
  return [
    entries,
    () => {
      loggingService.clearLogs();
      setEntries([]);
    },
  ];
}
