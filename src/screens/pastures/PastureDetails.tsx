import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useFullWidthScrolling } from '@/components/hooks/useFullWidthScrolling';
import { illustrations } from '@/components/illustrations';
import { Card } from '@/components/records/Card';
import { FactTable } from '@/components/records/FactTable';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { findPastureOwnershipById, OWNED } from '@/constants/pastureOwnershipChoices';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/ranchDataHooks';
import type { Pasture } from '@/store/recordTypes';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import { getOutlineCorners } from '@/utils/pastureGeometry';
import { SinglePastureMap } from './SinglePastureMap';

interface Props {
  pasture: Pasture;
  animals: number;
  onEdit: () => void;
}

/**
 * Shows the details of a pasture and a map with its outline. If the pasture has no outline, a
 * button for drawing one is shown instead of the map.
 */
export function PastureDetails({ pasture, animals, onEdit }: Props) {
  const t = useTranslate();
  const area = usePreference('AreaUnit');
  const currency = usePreference('CurrencyUnit');
  const [touchingMap, setTouchingMap] = useState(false);
  const fullWidth = useFullWidthScrolling();
  const { name, acres, cost, pastureOwnershipId, polygon, centralLon } = pasture;
  const corners = getOutlineCorners(polygon);
  const ownership = findPastureOwnershipById(pastureOwnershipId);
  return (
    <ScrollView
      scrollEnabled={!touchingMap}
      style={fullWidth.area}
      contentContainerStyle={[styles.page, fullWidth.content]}
    >
      <Card>
        <FactTable
          dividers
          facts={[
            { label: t('PASTURE_NAME'), value: name },
            { label: t('OWNERSHIP'), value: ownership && t(ownership.text) },
            { label: t('AREA'), value: Number(acres) ? formatMeasure(acres, area) : undefined },
            (Boolean(cost) || pastureOwnershipId !== OWNED) && {
              label: t('PRICE'),
              value: cost ? formatMoney(cost, currency) : undefined,
            },
          ]}
        />
      </Card>
      {corners.length > 0 && centralLon !== null ? (
        <SinglePastureMap
          pasture={pasture}
          corners={corners}
          animals={animals}
          onTouch={setTouchingMap}
        />
      ) : (
        <Card onPress={onEdit} style={styles.unmapped}>
          <Text variant="item">{t('MAP_WITH_NO_POLYGON')}</Text>
          <Unmapped width={240} height={180} aria-hidden />
          <Text color={themeColors.link} style={styles.centred}>
            {t('CLICK_HERE_TO_ADD_POLYGON')}
          </Text>
        </Card>
      )}
    </ScrollView>
  );
}

const Unmapped = illustrations.pastures;

const styles = StyleSheet.create({
  page: { gap: spacing.l, paddingVertical: spacing.edge },
  unmapped: { alignItems: 'center', gap: spacing.m, padding: spacing.edge },
  centred: { textAlign: 'center' },
});
