import { useKnownProfile } from './useProfileMedia.ts';

interface Names {
  readonly displayName: string;
  readonly username: string;
}

/** What somebody is called now, beside their face. What a list has heard of them counts until that is known. */
export function useNames(userId: string | undefined, heard: Names): Names {
  const record = useKnownProfile(userId);
  return {
    displayName: record?.displayName ?? heard.displayName,
    username: record?.username ?? heard.username,
  };
}
