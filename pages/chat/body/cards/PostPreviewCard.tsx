import { useEffect, useRef, useState } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useLocale, useTranslation } from '#i18n/translation/useTranslation.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { buildMessageDeepLink, type PostLinkTarget } from '#shell/links/postLinkTarget.ts';
import { useNearView } from '#ui/lists/useNearView.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { type PostLinkPreview, type PostLinkResult, postLinkClient } from '../../links/postLinkClient.ts';
import { nameFiles } from '../../text/nameFiles.ts';
import { previewMargin } from '../loading/usePreview.ts';
import { postPreviewText } from './postPreviewText.ts';
import './card.css';

interface PostPreviewCardProps {
  target: { readonly canonicalUrl: string; readonly post: PostLinkTarget };
}

/** Nobody is told when somebody corrects or takes back what others link to. Each card asks for itself. */
const longestOutdated = 180_000;

/** The message that a text links to. */
export function PostPreviewCard({ target: { canonicalUrl, post } }: PostPreviewCardProps) {
  const texts = postPreviewText(useLocale());
  const place = useRef<HTMLDivElement>(null);
  const isSeen = useNearView(place, { margin: previewMargin, once: true });
  const [result, setResult] = useState<PostLinkResult>();
  const [tries, setTries] = useState(0);
  useRetryWhenBack(() => result?.classification === 'UNAVAILABLE' && setTries(count => count + 1));

  // biome-ignore lint/correctness/useExhaustiveDependencies: the address stands for the message, and each try asks anew
  useEffect(() => {
    if (!isSeen) return undefined;
    const ending = new AbortController();
    const { signal } = ending;
    void postLinkClient.resolvePostLink(post, { signal, images: true }).then(found => {
      if (!signal.aborted) setResult(found);
    });
    return () => ending.abort();
  }, [canonicalUrl, isSeen, tries]);

  const isShown = result?.classification === 'POST';
  // biome-ignore lint/correctness/useExhaustiveDependencies: the address stands for the message
  useEffect(() => {
    if (!isShown) return undefined;
    let isOver = false;
    const stop = lookRegularly(async () => {
      const found = await postLinkClient.resolvePostLink(post);
      if (isOver || found.classification === 'UNAVAILABLE') return;
      // Its pictures are here already.
      const renew = (known: PostLinkResult | undefined) =>
        known?.classification === 'POST' && found.classification === 'POST'
          ? { ...known, excerpt: found.excerpt }
          : found;
      setResult(renew);
    }, longestOutdated);
    return () => {
      isOver = true;
      stop();
    };
  }, [canonicalUrl, isShown]);

  const reason = { DELETED: texts.postRemoved, UNAUTHORIZED: texts.postUnauthorized, UNAVAILABLE: texts.unavailable };
  return (
    <div ref={place} className="chat-preview" data-kind="post">
      {result?.classification === 'POST' ? (
        <Post post={result} address={result.canonicalUrl ?? canonicalUrl} />
      ) : (
        <p className="chat-card" data-kind="post" role="status">
          {result ? reason[result.classification] : texts.loading}
        </p>
      )}
    </div>
  );
}

function Post({ post, address }: { post: PostLinkPreview; address: string }) {
  const { t } = useTranslation('messaging');
  return (
    <a
      className="chat-card"
      data-kind="post"
      href={address}
      onClick={event => {
        event.preventDefault();
        event.stopPropagation();
        deepLinkService.handleDeepLink(buildMessageDeepLink(post));
      }}
    >
      <MemberAvatar displayName={post.authorName} avatarUrl={post.avatarUrl} size={48} imageAlt="" />
      <div>
        <div className="chat-card-name">
          <strong>{post.authorName}</strong>
          <small>{dateTimeService.formatCompactDateTime(post.createdAt)}</small>
        </div>
        <small>
          {post.communityName} · #{post.channelName}
        </small>
        <p className="chat-card-excerpt">{nameFiles(t, post.excerpt)}</p>
      </div>
      {post.imageUrl && <PageImage src={post.imageUrl} alt="" loading="lazy" referrerPolicy="no-referrer" />}
    </a>
  );
}
