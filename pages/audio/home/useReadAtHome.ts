import { useEffect } from 'react';
import { audioFeedReadStates } from './audioFeedReadStates.ts';

/**
 * A broadcast that somebody opens at its station is no news at home either. If that can't be noted, home calls it new
 * once more. Episodes stay new: people are named below them later, and would miss it.
 */
export function useReadAtHome(broadcastId: string): void {
  useEffect(() => void audioFeedReadStates.markRead('radio_session', broadcastId), [broadcastId]);
}
