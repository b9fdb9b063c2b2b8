import type { ReactNode } from 'react';
import './Awaited.css';

/**
 * Words that stand in for a name which is about to come. People see a bar in their place, and read them only when the
 * name stays away.
 */
export const Awaited = ({ children }: { children: ReactNode }) => <span className="ui-awaited">{children}</span>;
