import { serverClock } from '#core/backend/serverClock.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';

const statuses = ['processing', 'ready', 'failed'] as const;

/** How it stands with the copy of their data that somebody asked for last. */
export interface DataExportStatus {
  readonly exportId: string | null;
  readonly requestedAt: string | null;
  readonly expiresAt: string | null;
  readonly status: 'not_requested' | (typeof statuses)[number];
}

export const hasExpired = ({ expiresAt }: Pick<DataExportStatus, 'expiresAt'>): boolean =>
  expiresAt !== null && Date.parse(expiresAt) <= serverClock.now();

export interface ExportRequestRow {
  readonly id: string;
  readonly status: string;
  readonly requested_at: string;
  readonly expires_at: string | null;
}

export const readRequestRow = (row: ExportRequestRow): DataExportStatus => ({
  exportId: row.id,
  requestedAt: row.requested_at,
  expiresAt: row.expires_at,
  status: statuses.find(known => known === row.status) ?? 'processing',
});

const textOf = (value: unknown) => (typeof value === 'string' ? value : null);

/** Kept on this device, so that people read after a restart what has become of it, also while nobody answers. */
export function createLastRequest(userId: string) {
  const key = `zuvan.dataExport.v5.${encodeURIComponent(userId)}`;
  return {
    read(): DataExportStatus {
      const stored = localPageStorage.readJson(key);
      const { exportId, requestedAt, expiresAt, status } = isRecord(stored) ? stored : {};
      return {
        exportId: textOf(exportId),
        requestedAt: textOf(requestedAt),
        expiresAt: textOf(expiresAt),
        status: statuses.find(known => known === status) ?? 'not_requested',
      };
    },
    write({ exportId, requestedAt, expiresAt, status }: DataExportStatus): void {
      localPageStorage.writeJson(key, { exportId, requestedAt, expiresAt, status });
    },
  };
}
