import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, useWindowDimensions } from 'react-native';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { horizontalScrolling } from '@/components/horizontalScrolling';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { Screen } from '@/components/Screen';
import { spacing } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { buildAncestorTree, getPedigreeData } from '@/core/animals/pedigree';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useParams } from '../navigation';
import { FAMILY_TREE_PADDING, FamilyTree } from './FamilyTree';

/** Screen with the family tree of an animal. */
export function PedigreeScreen() {
  const t = useTranslate();
  const navigation = useNavigation();
  const { animalId } = useParams('CattlePedigree');
  const { data, loading, error } = useLocalData(
    () => getPedigreeData(animalId),
    animalId,
    useLocalDataVersion(),
  );
  const tree = data && buildAncestorTree(data);
  const window = useWindowDimensions();
  const scroll = useRef<ScrollViewInstance>(null);

  useEffect(() => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.pedigree_view);
  }, []);

  return (
    <Screen
      wide
      header={
        <Header
          title={t('CATTLE_PEDIGREE')}
          onBack={() => {
            getOffBoarding(OFFBOARDING_EVENT_INFO.pedigree_screen_spent_time);
            navigation.goBack();
          }}
        />
      }
      style={styles.page}
    >
      {tree ? (
        <ScrollView
          ref={scroll}
          {...horizontalScrolling}
          tabIndex={0}
          // If the family tree is wider than the screen, scrolls to its middle, where the animal
          // itself is.
          onContentSizeChange={(width) =>
            scroll.current?.scrollTo({ x: (width - window.width) / 2, animated: false })
          }
          contentContainerStyle={styles.tree}
        >
          <FamilyTree {...tree} />
        </ScrollView>
      ) : loading ? (
        <DelayedSpinner />
      ) : (
        <EmptyState illustration="animals" message={error ?? t('NO_ANIMAL_FOUND')} />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: 0 },
  tree: {
    flexGrow: 1,
    alignItems: 'flex-start',
    justifyContent: 'center',
    paddingHorizontal: FAMILY_TREE_PADDING,
    paddingBottom: spacing.edge,
  },
});
