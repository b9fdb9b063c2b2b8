/*
 * Turns what viewers and moderators do to other people's streams into backend requests: procedures
 * for watching and moderating, table rows for hidden communities and reports. Blank ids, and
 * reasons that must meet a length and don't, are answered before any request. Each request goes
 * through `ask` with a failure of its own and then through `nameLiveRefusal`. No state is kept
 * between calls.
 */
import { ask } from '#core/backend/ask.ts';
import { readOwnId, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type LiveShareRow, type LiveShareSession, mapLiveShareRow } from '../liveShare.ts';
import { nameLiveRefusal, sessionIdMissing } from './liveRefusals.ts';

const failures = {
  join: failure('LIVE_JOIN_FAILED', 'Could not join this live screen share.'),
  stay: failure('LIVE_JOIN_FAILED', 'Could not refresh your viewer session.'),
  leave: failure('LIVE_LEAVE_FAILED', 'Could not leave this live screen share.'),
  hide: failure('LIVE_HIDE_FAILED', 'Could not hide this community from Live.'),
  unhide: failure('LIVE_HIDE_FAILED', 'Could not unhide this community.'),
  report: failure('LIVE_REPORT_FAILED', 'Could not submit this report.'),
  reportReason: failure('VALIDATION_ERROR', 'Report reason must be between 3 and 500 characters.'),
  caseReason: failure('VALIDATION_ERROR', 'Moderation reason must be between 3 and 500 characters.'),
  community: failure('VALIDATION_ERROR', 'Community ID is required.'),
  end: failure('LIVE_END_FAILED', 'Could not end this live stream.'),
  remove: failure('LIVE_MODERATION_FAILED', 'Could not remove the broadcaster from this live session.'),
  openCase: failure('LIVE_MODERATION_FAILED', 'Could not open a moderation case for this live stream.'),
};

const longestReason = 500;
/**
 * Both bounds are included: 3 and 500 pass, 2 and 501 don't. Callers trim first, so two letters
 * padded with spaces still measure 2 and are refused.
 */
const isReason = (reason: string): boolean => reason.length >= 3 && reason.length <= longestReason;
/**
 * Ignores whatever data came back, so writes that return no rows still read as `true`.
 */
const done = () => true as const;

/** What people do with the streams of others. */
export function createAudience(backend: Pick<ServiceBackend, 'getClient'>) {
  const { getClient } = backend;

  // `target_session_id` is also the key under which the procedure receives the id, so renaming the
  // parameter would change the request. A null count is read as 0.
  const count = async (procedure: string, target_session_id: string, otherwise: ServiceFailure) =>
    target_session_id.trim()
      ? ask(
          getClient,
          client => client.rpc(procedure, { target_session_id }),
          otherwise,
          (viewers: number | null) => Number(viewers ?? 0),
        ).then(nameLiveRefusal)
      : sessionIdMissing;

  // The shared path of the three moderator actions. `read` decides what becomes of the returned
  // row: ending and removing map it to a session, opening a case only reports success.
  const moderate = async <Data>(
    procedure: string,
    [id, target_reason]: readonly [id: string, reason: string],
    otherwise: ServiceFailure,
    read: (row: LiveShareRow | null) => Data | null,
  ): Promise<ServiceResult<Data>> => {
    const target_session_id = id.trim();
    if (!target_session_id) return sessionIdMissing;
    return ask(getClient, client => client.rpc(procedure, { target_session_id, target_reason }), otherwise, read).then(
      nameLiveRefusal,
    );
  };
  // A null row is handed on as null, because mapping it would throw.
  const readShare = (row: LiveShareRow | null): LiveShareSession | null => row && mapLiveShareRow(row);
  // Trimming comes before cutting, so leading spaces don't use up the 500 characters. There is no
  // lower bound here: an empty reason stays empty, since a default parameter replaces only
  // `undefined`.
  const shorten = (reason: string) => cutText(reason.trim(), longestReason);

  return {
    /** Answers how many watch, as do the next two. `liveAdmission` has checked whether the person may. */
    joinAsViewer: (id: string) => count('join_community_live_screen_viewer', id, failures.join),
    /** Viewers who say nothing for a minute count as gone. */
    heartbeatViewer: (id: string) => count('heartbeat_community_live_screen_viewer', id, failures.stay),
    leaveAsViewer: (id: string) => count('leave_community_live_screen_viewer', id, failures.leave),

    // The conflict target is the pair of user and community, so hiding the same community twice
    // meets the existing row instead of failing as a duplicate. The user id is read inside the
    // request because that needs the client.
    async hideLiveCommunity(community_id: string): Promise<ServiceResult<true>> {
      if (!community_id.trim()) return failures.community;
      return ask(
        getClient,
        async client =>
          client
            .from('community_live_hidden_communities')
            .upsert({ user_id: await readOwnId(client), community_id }, { onConflict: 'user_id,community_id' }),
        failures.hide,
        done,
      ).then(nameLiveRefusal);
    },

    // Neither this query nor the delete below names a user, so whose rows they reach is decided by
    // the backend.
    listHiddenLiveCommunities: (): Promise<ServiceResult<readonly string[]>> =>
      ask(
        getClient,
        client => client.from('community_live_hidden_communities').select('community_id'),
        failures.unhide,
        (rows: { community_id: string }[]) => rows.map(row => row.community_id),
      ).then(nameLiveRefusal),

    // A delete that matches no row is no error, so a community that wasn't hidden also gives
    // `true`.
    async unhideLiveCommunity(community_id: string): Promise<ServiceResult<true>> {
      if (!community_id.trim()) return failures.community;
      return ask(
        getClient,
        client => client.from('community_live_hidden_communities').delete().eq('community_id', community_id),
        failures.unhide,
        done,
      ).then(nameLiveRefusal);
    },

    /** Everybody can report a stream once; the second time is a `LIVE_SHARE_CONFLICT`. */
    async reportLiveShare(session_id: string, given: string): Promise<ServiceResult<true>> {
      if (!session_id.trim()) return sessionIdMissing;
      // The trimmed text is both what gets measured and what gets stored.
      const reason = given.trim();
      if (!isReason(reason)) return failures.reportReason;
      return ask(
        getClient,
        async client =>
          client
            .from('community_live_share_reports')
            .insert({ session_id, reporter_user_id: await readOwnId(client), reason }),
        failures.report,
        done,
      ).then(nameLiveRefusal);
    },

    moderatorForceEndLiveShare: (id: string, reason = 'Moderator ended the live stream') =>
      moderate('moderator_force_end_live_screen_session', [id, shorten(reason)], failures.end, readShare),

    /** Also takes them out of the voice room. */
    moderatorRemoveLiveBroadcaster: (id: string, reason = 'Moderator removed the broadcaster from voice') =>
      moderate('moderator_remove_live_broadcaster', [id, shorten(reason)], failures.remove, readShare),

    // Unlike the two actions above, a reason of 501 characters is refused here, not cut. The
    // reason is checked before the id, so with both wrong the caller hears about the reason.
    async moderatorOpenLiveModerationCase(id: string, reason = 'Moderator opened a live moderation case') {
      if (!isReason(reason.trim())) return failures.caseReason;
      return moderate('moderator_open_live_moderation_case', [id, reason.trim()], failures.openCase, done);
    },
  };
}
