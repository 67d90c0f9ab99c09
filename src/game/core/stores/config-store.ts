import { defineStore } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { getConfig, getRegistry } from '@/app/api/game-state'
import { actionErrorText } from '@/app/http/error-text'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { type Locale, currentLocale } from '@/app/messages/catalogue'
import { storedUserId } from '@/app/session/session'
import { worldMapLayout } from '../world/city-map-layout'
import type { PackageItem } from '../world/records'
import { placeToScene, sceneToPlaceIds } from '../world/scene-registry'
import type { GameConfig, ItemTemplate, RecipeTemplate } from './game-config'
import { createJobLookup } from './held-jobs'
import { createInventedFood, isInvented } from './invented-food'
import { type ItemPresentation, presentItems, shelfIcon } from './item-presentation'
import { createLatestLoad } from './latest-load'

function lookUp<Entry>(label: string, table: Record<string, Entry> | undefined, key: string): Entry {
  if (!key) throw new Error(`${label} 缺少 key`)
  if (!table) throw new Error(`${label} 配置缺失`)
  const entry = table[key]
  if (entry === undefined) throw new Error(`未知${label}: ${key}`)
  return entry
}

async function fetchRegistry<Entry extends { id: string }>(name: 'items' | 'recipes', locale: Locale) {
  const answer = await getRegistry<Entry>(name, { locale })
  if (!Array.isArray(answer?.entries)) throw new Error(`${name} 注册表响应缺少 entries`)
  return Object.fromEntries(answer.entries.map((entry) => [entry.id, entry]))
}

/** The game's fixed content in the player's language. */
export const useConfigStore = defineStore('config', () => {
  const config = shallowRef<GameConfig | null>(null)
  const items = shallowRef<Record<string, ItemTemplate>>({})
  const recipes = shallowRef<Record<string, RecipeTemplate>>({})
  const { error: failure, loading, load, settled } = createLatestLoad()
  let loadedLocale: Locale | null = null

  async function fetchAll() {
    const locale = currentLocale()
    const loaded = await Promise.all([
      getConfig<GameConfig>(locale),
      fetchRegistry<ItemTemplate>('items', locale),
      fetchRegistry<RecipeTemplate>('recipes', locale),
    ])
    return { locale, loaded }
  }

  function refreshConfig(): void {
    if (loading.value) return
    void load(
      fetchAll,
      ({ locale, loaded }) => {
        if (locale !== currentLocale()) return
        ;[config.value, items.value, recipes.value] = loaded
        loadedLocale = locale
      },
      () => {}, // called when the language changes; the watcher below loads the config instead
    )
  }

  /** Loads the config in the player's language, even if the player changes the language meanwhile. */
  async function loadConfig(): Promise<void> {
    if (!config.value) await settled() // if an earlier request is still running and fails, the loop repeats it
    while (loadedLocale !== currentLocale()) {
      const locale = currentLocale()
      refreshConfig()
      await settled()
      if (failure.value && locale === currentLocale()) throw failure.value
    }
  }

  // Loads the config again when the language changes. `language-loads.ts` does this for other data, but it forgets all
  // loads when the player leaves a world, while the config is kept for the next world.
  // On the sign-in page, the backend would refuse the request.
  watch(currentLocale, () => storedUserId() && (config.value || loading.value) && loadConfig().catch(() => {}))

  /**
   * If the config lacks an id, the backend may have added the id after the config was loaded. So the config is loaded
   * again, but only once for each missing id.
   */
  const askedFor = new Set<string>()
  function noteUnknown(scope: string, id: string): void {
    if (askedFor.has(id)) return
    askedFor.add(id)
    queueMicrotask(() => {
      reportDisplayGap(scope, id)
      refreshConfig()
    })
  }

  const invented = createInventedFood()

  function getItem(templateId: string): ItemTemplate {
    return invented.templateOf(templateId) ?? lookUp('物品模板', items.value, templateId)
  }

  /** Like `getItem`, but returns a plain template for an item that was added after the config was loaded. */
  function ownedItem(templateId: string): ItemTemplate {
    if (isInvented(templateId) || !templateId || items.value[templateId]) return getItem(templateId)
    noteUnknown('item.template', templateId)
    return { id: templateId, name: templateId, description: '', item_type: 'misc', extra_attributes: {} }
  }

  const resolveItems = (owned: readonly PackageItem[]): ItemPresentation[] => presentItems(owned, ownedItem)

  const getItemTypeIcon = (itemType: string): string => lookUp('物品类型', loaded().item_type_display, itemType).icon

  function getItemIcon({ item_type, template_id }: { item_type: string; template_id?: string | null }): string {
    return shelfIcon(item_type, items.value[template_id ?? '']?.shop_category) ?? getItemTypeIcon(item_type)
  }

  const cookingRecipes = computed(() =>
    Object.values(recipes.value).sort(
      (a, b) => a.required_proficiency_level - b.required_proficiency_level || a.name.localeCompare(b.name, 'zh-CN'),
    ),
  )

  /** The game's boot loads the config before any screen calls this. */
  function loaded(): GameConfig {
    if (!config.value) throw new Error('游戏配置尚未加载')
    return config.value
  }

  function getItemCategories() {
    const categories = loaded().item_categories
    if (!Array.isArray(categories)) throw new Error('配置缺少 item_categories')
    return categories
  }

  const { resolveJob, resolveHeldJob } = createJobLookup(
    () => loaded().job_postings,
    (postingId) => noteUnknown('job.posting', postingId),
  )

  return {
    config,
    items,
    recipes,
    loading,
    error: computed(() => (failure.value ? actionErrorText(failure.value, '加载配置') : null)),
    loadConfig,
    refreshConfig,
    gameplayGuides: computed(() => config.value?.gameplay_guides ?? []),
    businessWageSupportText: computed(() => loaded().business_wage_support_text ?? ''),

    getItem,
    ownedItem,
    getItemIcon,
    getItemCategories,
    resolveItems,
    getCookingRecipes: (): RecipeTemplate[] => cookingRecipes.value,
    getRecipesUsingMaterial: (templateId: string): RecipeTemplate[] =>
      cookingRecipes.value.filter(({ ingredients }) =>
        ingredients.some(({ template_id }) => template_id === templateId),
      ),

    resolveJob,
    resolveHeldJob,
    placeToScene: (placeId: string): string => placeToScene(placeId, loaded().scene_by_place),
    sceneToPlaceIds: (scene: string): string[] => sceneToPlaceIds(scene, loaded().scene_by_place),
    getWorldMap: () => worldMapLayout,

    setItemCatalogRole: invented.setRole,
    refreshItemCatalog: invented.refresh,
    getCustomDishRecipe: invented.dishRecipe,
    hasCustomDishFailure: invented.hasDishFailed,
  }
})
