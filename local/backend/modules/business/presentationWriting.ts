/*
 * Lets a team write the presentation of its business, hand it in as a revision, and publish an
 * approved revision or take it down. Each of these changes admits the member first, then runs its
 * write through writeOnce, and answers with the editor as it stands afterwards. Two separate
 * counters guard against acting on an outdated view: saving and submitting compare the draft's
 * version, publishing and unpublishing the publication's. Submitting copies the draft into a
 * revision, so later saves don't touch what was handed in.
 */
import { isWhole, presentationContent } from '#business/presentation/presentationContent.ts';
import { productEditors, productPublishers } from '#business/products/productRoles.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, int, json, text, uuid } from '../../core/schema.ts';
import { business_profiles } from './businesses.ts';
import {
  business_presentation_revisions,
  business_presentations,
  describeEditor,
  findShownProducts,
  hashOfPresentation,
  listRevisions,
  type PresentationRevision,
  presentationOf,
} from './presentations.ts';
import { answerInSession } from './replies.ts';
import { forgetReviews } from './reviewNews.ts';
import { admitMember } from './teams.ts';
import { writeOnce } from './writeOnce.ts';

const own = { target_organization_id: uuid, target_expected_session_id: uuid };

interface Asked {
  readonly target_organization_id: string;
  readonly target_expected_session_id: string;
}

/**
 * The session is spread last, so the expected subject is the caller, whatever the arguments hold.
 */
function admit(ctx: Ctx, args: Asked, roles: readonly (typeof productEditors)[number][] = productEditors) {
  const session = { expected_subject_id: ctx.me, expected_session_id: args.target_expected_session_id };
  return admitMember(ctx, { ...args, ...session }, roles);
}

const answerEditor = (ctx: Ctx, organizationId: string, role: ReturnType<typeof admit>) =>
  answerInSession(ctx, organizationId, describeEditor(ctx.db, organizationId, role));

export const get_business_profile_presentation_editor_v1 = rpc(own, (ctx, args) =>
  answerEditor(ctx, args.target_organization_id, admit(ctx, args)),
);

/**
 * Both ids are null after saving and unpublishing, whose writes return no revision.
 */
interface Done {
  readonly operation: 'save' | 'submit' | 'publish' | 'unpublish';
  readonly revisionId: string | null;
  readonly snapshotHash: string | null;
}

/** Answers what was done, and how the presentation stands by now. */
function change<Args extends Asked & { readonly target_request_id: string }>(
  ctx: Ctx,
  args: Args,
  operation: Done['operation'],
  write: (organizationId: string) => PresentationRevision | undefined,
  roles?: Parameters<typeof admit>[2],
) {
  // Stands before writeOnce, so a repeated request needs the role as well.
  const role = admit(ctx, args, roles);
  const perform = (): Done => {
    const revision = write(args.target_organization_id);
    return {
      operation,
      revisionId: revision?.id ?? null,
      snapshotHash: revision ? hashOfPresentation(revision) : null,
    };
  };
  const done = writeOnce(ctx, args, perform, 'REQUEST_CONFLICT');
  // Described after the write and kept out of what writeOnce gets, so it shows the new versions
  // and what may be done next.
  const editor = answerEditor(ctx, args.target_organization_id, role);
  return { schemaVersion: 1, requestId: args.target_request_id, postId: null, ...done, editor };
}

/** Refuses to change what isn't any more what the person has seen. */
function openDraft({ db }: Ctx, organization_id: string, expectedVersion: number) {
  // A business without a presentation gets an empty one here at version 0, so its first save must
  // expect 0.
  const presentation = presentationOf(db, organization_id);
  return presentation.version === expectedVersion ? presentation : fail('VERSION_CONFLICT', '40001');
}

/**
 * Content that can't be read and content that isn't whole end in the same error: the throw is
 * swallowed, and both fall through to the last line.
 */
function readContent(given: unknown) {
  try {
    const content = presentationContent(given, 'content');
    if (isWhole(content)) return content;
  } catch {}
  return fail('INVALID_INPUT', '22023');
}

const ofDraft = { ...own, target_expected_version: int, target_request_id: uuid };

export const save_business_profile_presentation_draft_v1 = rpc(
  { ...ofDraft, target_content: json<unknown>() },
  (ctx, args) =>
    change(ctx, args, 'save', organization_id => {
      // If two people both loaded version 4, the first save makes it 5, and the second, still
      // expecting 4, fails instead of overwriting it.
      const { version } = openDraft(ctx, organization_id, args.target_expected_version);
      const changes = { content: readContent(args.target_content), version: version + 1, updated_at: currentTime() };
      ctx.db(business_presentations).update({ organization_id }, changes);
      return undefined;
    }),
);

/** Hands the draft in. What nobody has decided about yet needn't be looked at any more. */
export const submit_business_profile_presentation_v1 = rpc(ofDraft, (ctx, args) =>
  change(ctx, args, 'submit', organization_id => {
    const { db } = ctx;
    const { version: draft_version, content } = openDraft(ctx, organization_id, args.target_expected_version);
    // Refuses a draft that shows no product, or one that not everybody can see.
    if (!findShownProducts(db, db(business_profiles).need(organization_id), content)) fail('CONTEXT_STALE');
    // Must be read before the delete below, which may remove this very revision. Its number is
    // still needed to count on.
    const [last] = listRevisions(db, organization_id);
    // Submitting doesn't raise the draft's version, so the same draft can't be handed in twice in
    // a row; it takes a save in between.
    if (last?.draft_version === draft_version) fail('VERSION_CONFLICT', '40001');
    db(business_presentation_revisions).delete({ organization_id, status: 'submitted' });
    forgetReviews(db, 'profile', organization_id);
    // With revision 1 approved and 2 still submitted, 2 is deleted and the new one becomes 3, so
    // the number 2 isn't given out again.
    const version = (last?.version ?? 0) + 1;
    return db(business_presentation_revisions).insert({ organization_id, version, draft_version, content });
  }),
);

/**
 * Apart from the draft's version, so that somebody saving a draft meanwhile doesn't make a
 * publication fail.
 */
function openPublication({ db }: Ctx, organization_id: string, expectedVersion: number) {
  const { publication_version } = presentationOf(db, organization_id);
  return publication_version === expectedVersion ? publication_version : fail('VERSION_CONFLICT', '40001');
}

const ofPublication = { ...own, target_expected_publication_version: int, target_request_id: uuid };

/** Shows everybody what was approved. The page of a new business opens with that. */
export const publish_business_profile_presentation_v1 = rpc(
  { ...ofPublication, target_revision_id: uuid, target_expected_snapshot_hash: text },
  (ctx, args) =>
    change(
      ctx,
      args,
      'publish',
      organization_id => {
        const { db } = ctx;
        const before = openPublication(ctx, organization_id, args.target_expected_publication_version);
        // The organization is part of the search, so a revision of another business isn't found,
        // even with the right id.
        const revision = db(business_presentation_revisions).find({ id: args.target_revision_id, organization_id });
        // Covers a missing revision too. Returning here also tells the compiler that there is one
        // from now on.
        if (revision?.status !== 'approved') return fail('CONTEXT_STALE');
        // Makes sure that what gets published is what the person was shown.
        if (hashOfPresentation(revision) !== args.target_expected_snapshot_hash) fail('CONTEXT_STALE');
        const { public_status } = db(business_profiles).need(organization_id);
        if (public_status === 'suspended') fail('POLICY_UNAVAILABLE');
        const published_at = currentTime();
        db(business_presentations).update(
          { organization_id },
          {
            published_revision_id: revision.id,
            published_at,
            publication_state: 'published',
            publication_version: before + 1,
          },
        );
        // Only a draft profile is opened. One that is public already keeps the time at which it
        // was first published.
        if (public_status === 'draft') {
          db(business_profiles).update({ organization_id }, { public_status: 'published', published_at });
        }
        return revision;
      },
      productPublishers,
    ),
);

/** Takes it from the page, which stays. */
export const unpublish_business_profile_presentation_v1 = rpc(ofPublication, (ctx, args) =>
  change(
    ctx,
    args,
    'unpublish',
    organization_id => {
      // The published revision and its time stay in the row; the state alone hides them. Raising
      // the version makes a request fail that was prepared before this.
      const before = openPublication(ctx, organization_id, args.target_expected_publication_version);
      const changes = { publication_state: 'unlisted' as const, publication_version: before + 1 };
      ctx.db(business_presentations).update({ organization_id }, changes);
      return undefined;
    },
    productPublishers,
  ),
);
