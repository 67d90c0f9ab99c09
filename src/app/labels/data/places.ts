/*
 * Names the town's places in Chinese and English, along with the types of place and the stages of
 * fitting out a home. The tables are plain data: a place is found by its full id, a type or stage
 * by its short key. The pair holds Chinese first and English second.
 */
import type { Labels } from './labels'

/**
 * The part after the colon is a district, and a part after the dot is a place inside it, as in
 * 'place:downtown' and 'place:downtown.library'. Labels are not unique: the downtown and office
 * streets are both "Street", so tell places apart by id.
 */
export const Place = {
  'place:agriculture': ['农业区', 'Farm District'],
  'place:agriculture.street': ['田园路', 'Country Lane'],
  'place:commercial': ['商业区', 'Commercial District'],
  'place:commercial.appliance_store': ['家电店', 'Appliance Store'],
  'place:commercial.clothing_store': ['服装店', 'Clothing Store'],
  'place:commercial.ice_cream_shop': ['冰淇淋店', 'Ice Cream Shop'],
  'place:commercial.street': ['商业街', 'Shopping Street'],
  'place:downtown': ['市区', 'Downtown'],
  'place:downtown.hospital': ['医院', 'Hospital'],
  'place:downtown.hospital_canteen': ['医院食堂', 'Hospital Canteen'],
  'place:downtown.library': ['图书馆', 'Library'],
  'place:downtown.prison': ['监狱', 'Prison'],
  'place:downtown.prison_canteen': ['监狱食堂', 'Prison Canteen'],
  'place:downtown.street': ['街道', 'Street'],
  'place:office': ['办公区', 'Office District'],
  'place:office.street': ['街道', 'Street'],
  'place:outdoor': ['户外', 'Outdoors'],
  'place:outdoor.beach': ['金沙海滩', 'Golden Sands Beach'],
  'place:outdoor.park': ['森林公园', 'Forest Park'],
  'place:residential': ['居住区', 'Residential District'],
  'place:residential.compound_001': ['梧桐里小区', 'Sycamore Court'],
  'place:residential.compound_002': ['云岸苑小区', 'Cloudbank Gardens'],
  'place:residential.compound_003': ['栖霞坞小区', 'Twilight Hollow'],
  'place:residential.compound_004': ['汀兰湾小区', 'Orchid Bay'],
  'place:residential.compound_005': ['澜庭轩小区', 'Grandview Terrace'],
  'place:residential.compound_006': ['麓山雅居小区', 'Foothill Manor'],
  'place:residential.compound_007': ['榆荫里小区', 'Elmshade Court'],
  'place:residential.compound_008': ['荷风苑小区', 'Willowmere Gardens'],
  'place:residential.garden': ['小公园', 'Neighborhood Park'],
  'place:residential.mini_market': ['社区便利店', 'Neighborhood Convenience Store'],
  'place:residential.public_compound_001': ['松溪里小区', 'Pinebrook Court'],
  'place:residential.street': ['居住区街道', 'Residential Street'],
} satisfies Labels

/**
 * Describes what sort of place it is, not which one, hence the lower-case English. life.ts holds
 * the same entries.
 */
export const PlaceType = {
  district: ['城区', 'district'],
  compound: ['小区', 'housing estate'],
  building: ['楼栋', 'building'],
  street: ['街道', 'street'],
  courtyard: ['小区院子', 'courtyard'],
  venue: ['公共场所', 'public place'],
  unit: ['住宅单元', 'home'],
  bedroom: ['卧室', 'bedroom'],
} satisfies Labels

/**
 * Keep equal to the table of the same name in life.ts.
 */
export const FitoutStage = {
  bare: ['毛坯', 'bare'],
  renovating: ['装修中', 'being renovated'],
  finished: ['已装修', 'finished'],
} satisfies Labels
