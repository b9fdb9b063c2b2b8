import { useEffect, useEffectEvent, useState } from 'react';
import { type ForumPost, forumPostService } from '../forumPostService.ts';

interface ForumPlace {
  readonly communityId: string;
  readonly channelId: string;
}

const searchPause = 180;

/** The posts that fit a search. Undefined until some have loaded; when a search fails, the last ones stay. */
export function useForumPosts(
  { communityId, channelId }: ForumPlace,
  query: string,
  onFailure: (text: string) => void,
) {
  const [posts, setPosts] = useState<readonly ForumPost[]>();
  const [hasFailed, setFailed] = useState(false);
  const [attempt, setAttempt] = useState(0);
  const fail = useEffectEvent(onFailure);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt asks the same again
  useEffect(() => {
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const answer = await forumPostService.listPosts({ communityId, channelId, query });
      if (!isCurrent) return;
      setFailed(!answer.ok);
      if (answer.ok) setPosts(answer.data);
      else fail(answer.message);
    }, searchPause);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [communityId, channelId, query, attempt]);
  return {
    posts,
    hasFailed,
    retry: () => setAttempt(count => count + 1),
    add: (post: ForumPost) => setPosts(known => [post, ...(known ?? [])]),
  };
}
