import { useUser } from '@/store/hooks';
import { useAppSelector } from '@/store/store';

/** The user's profile as the back end knows it; a change sends all of it. */
export function useStoredProfile() {
  const { id, fullName } = useUser();
  const { ranch, language } = useAppSelector(({ user }) => user);
  return {
    userId: id,
    fullName: fullName ?? '',
    ranchName: ranch?.name ?? '',
    languageId: language?.id ?? 1,
  };
}
