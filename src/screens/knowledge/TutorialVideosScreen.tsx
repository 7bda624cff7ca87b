import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { PillChoice } from '@/components/fields/PillChoice';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { IconButton } from '@/components/IconButton';
import { Icon } from '@/components/icons/Icon';
import { Card } from '@/components/records/Card';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { cornerRadius, themeColors } from '@/components/theme';
import { getKnowledgeBase, getVideoPreviewUrl } from '@/core/support/tutorialVideos';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { links } from '@/platform/incomingAndOutgoingLinks';
import type { TutorialCategory } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';

/** Lists tutorial videos by topic. A video opens in the browser or another app. */
export function TutorialVideosScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const categories = useAppSelector(({ knowledgeBase }) => knowledgeBase.knowledgeBase.data) ?? [];
  const { attempt, busy, toast } = useActionRunner();
  const [loaded, setLoaded] = useState(false);
  const [tab, setTab] = useState(0);
  const category = categories[tab];

  const load = async () => {
    await attempt('knowledge base', () => dispatch(getKnowledgeBase()));
    setLoaded(true);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: the videos load once on each visit.
  useEffect(() => {
    if (categories.length === 0) void load();
  }, []);

  return (
    <Screen
      toast={toast}
      loading={busy}
      header={
        <Header
          title={t('KNOWLEDGE_BASE')}
          right={<IconButton icon="close" label={t('CLOSE')} onPress={navigation.goBack} />}
        />
      }
      tabs={
        categories.length > 0
          ? {
              tabs: categories.map(({ categoryTitle }, at) => ({
                key: String(at),
                name: t(toTranslationKey(categoryTitle)) || `Tab-${at}`,
              })),
              index: tab,
              onPress: setTab,
            }
          : undefined
      }
    >
      {category && <VideoList key={tab} category={category} />}
      {!category && loaded && !busy && (
        <EmptyState
          illustration="list"
          message={t('NO_TUTORIALS_AVAILABLE')}
          action={<Button look="outline" label={t('TRY_AGAIN')} onPress={() => void load()} />}
        />
      )}
    </Screen>
  );
}

function VideoList({ category }: { category: TutorialCategory }) {
  const t = useTranslate();
  const videos = category.videos ?? [];
  const topics = [...new Set(category.combinedCategories ?? [])];
  const [topic, setTopic] = useState(topics[0] ?? '');
  if (topics.length === 0 || videos.length === 0)
    return <EmptyState illustration="list" message={t('NO_TUTORIALS_AVAILABLE')} />;
  const videosOfTopic = videos.filter(({ categories }) => categories?.includes(topic));
  return (
    <>
      <PillChoice
        options={topics.map((id) => ({ id, name: t(toTranslationKey(id)) }))}
        value={topic}
        onChange={(chosen) => chosen && setTopic(String(chosen))}
      />
      {videosOfTopic.length === 0 && (
        <EmptyState illustration="list" message={t('NO_TUTORIALS_IN_THIS_CATEGORY')} />
      )}
      {videosOfTopic.map(({ id, title, videoUrl }) => {
        const picture = getVideoPreviewUrl(videoUrl);
        return (
          <Card key={id ?? title} onPress={() => videoUrl && links.openExternally(videoUrl)}>
            {picture && <Image source={{ uri: picture }} style={styles.picture} />}
            <View style={styles.title}>
              <Text variant="item" style={styles.text}>
                {t(toTranslationKey(title))}
              </Text>
              <Icon name="knowledge" size={32} color={themeColors.link} />
            </View>
          </Card>
        );
      })}
    </>
  );
}

const styles = StyleSheet.create({
  picture: { width: '100%', height: 188, borderRadius: cornerRadius.field },
  title: { flexDirection: 'row', alignItems: 'center' },
  text: { flex: 1 },
});
