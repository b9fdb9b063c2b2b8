import type { RealtimePostgresChangesPayload, SupabaseClient } from '@supabase/supabase-js';
import { uniqueRealtimeSubscription } from './uniqueRealtimeSubscription.ts';

type Row = Readonly<Record<string, unknown>>;

interface WatchedRows {
  readonly table: string;
  /** The one that holds whose rows they are. Without it all count that the person may see. */
  readonly column?: string;
  readonly id: string;
  /** Begins the name of the channel. */
  readonly topic: string;
}

/** Tells when rows change, and without a change when some may have while the connection was away. Answers how to stop. */
export function followRows(
  client: SupabaseClient | null | undefined,
  { table, column, id, topic }: WatchedRows,
  onChange: (change?: RealtimePostgresChangesPayload<Row>) => void,
): () => void {
  if (!client) return () => {};
  const rows = { event: '*', schema: 'public', table, ...(column && { filter: `${column}=eq.${id}` }) } as const;
  return uniqueRealtimeSubscription(
    client,
    topic,
    id,
    channel => channel.on<Row>('postgres_changes', rows, change => onChange(change)),
    { onJoined: (_, isReturn) => isReturn && onChange() },
  );
}
