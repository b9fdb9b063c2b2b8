import { fn } from '../../core/module.ts';
import { currentTime, id, now, oneOf, table, time, uuid } from '../../core/schema.ts';
import { attachments } from '../chat/attachments.ts';
import { messages } from '../chat/messages.ts';
import { saved_messages } from '../chat/saved.ts';
import { community_members } from '../communities/communities.ts';
import { direct_messages } from '../direct/conversations.ts';
import { profiles } from '../people/profiles.ts';
import { user_follows } from '../people/relations.ts';
import { legal_acceptance_events } from '../people/termsAcceptance.ts';

export const data_export_requests = table(
  {
    id,
    user_id: uuid.refs('profiles', 'cascade'),
    status: oneOf('processing', 'ready', 'failed'),
    requested_at: now,
    expires_at: time.null,
  },
  { read: (request, who) => request.user_id === who.uid },
);

const longestList = 5_000;
const lifetime = 3_600_000;

/** Only what belongs to the person: of conversations their own half. */
export const userDataExport = fn('user-data-export', ({ db, me }) => {
  const request = db(data_export_requests).insert({
    user_id: me,
    status: 'ready',
    expires_at: new Date(Date.now() + lifetime).toISOString(),
  });
  const lists = {
    communityMemberships: db(community_members).where({ user_id: me }),
    ownMessages: db(messages).where({ author_id: me }),
    attachmentMetadata: db(attachments).where({ uploader_id: me }),
    follows: db(user_follows).where({ follower_id: me }),
    savedMessages: db(saved_messages).where({ user_id: me }),
    emailPreferenceEvents: [],
    ownDirectMessages: db(direct_messages).where({ author_id: me }),
    legalAcceptanceEvents: db(legal_acceptance_events).where({ user_id: me }),
    regionalJurisdictions: [],
    ageThresholds: [],
    ageAppeals: [],
    marketingPreferenceEvents: [],
  };
  const each = <Value>(read: (rows: readonly object[]) => Value) =>
    Object.fromEntries(Object.entries(lists).map(([name, rows]) => [name, read(rows)]));
  return {
    schemaVersion: 1,
    exportId: request.id,
    requestedAt: request.requested_at,
    generatedAt: currentTime(),
    expiresAt: request.expires_at,
    profile: db(profiles).get(me),
    ...each(rows => rows.slice(-longestList)),
    emailPreferences: null,
    marketingPreferences: null,
    truncated: each(rows => rows.length > longestList),
  };
});
