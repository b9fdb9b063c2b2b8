import type { ReactNode } from 'react';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { Standing } from '../lending/borrow.ts';
import { WayBack } from './WayBack.tsx';

interface WhenLentProps<State> {
  standing: Standing<State>;
  children: (state: State) => ReactNode;
}

/** Shows what the main window lends. When it lends nothing, somebody has to go there. */
export function WhenLent<State>({ standing, children }: WhenLentProps<State>) {
  if (standing.status === 'there') return children(standing.state);
  return standing.status === 'waiting' ? <Skeleton rows={6} /> : <WayBack />;
}
